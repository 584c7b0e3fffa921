namespace Wendmoor.SimpleUI;

/// <summary>Holds the data of a popup and fills the popup with it. The controller must be on the same object as the popup.</summary>
public abstract class BaseUIController<DataType, PopupUI> : Component where DataType : class where PopupUI : UIElement
{
    protected DataType? data { get; private set; }

    public virtual void Initialize(DataType? dataType)
    {
        if (dataType is null) return;
        data = dataType;
        OnViewInitialize();
        Object.Active = true;
    }

    public virtual void DeInitialize() => OnViewDeInitialize();

    /// <summary>Replaces the data of an open popup. Does nothing if the popup wasn't initialised.</summary>
    public virtual void RefreshDataWhileOpened(DataType dataType)
    {
        if (data is null) return;
        data = dataType;
        OnRefreshDataWhileOpened();
    }

    public PopupUI? GetPopup() => IsDestroyed ? null : Get<PopupUI>();

    protected abstract void OnViewInitialize();
    protected abstract void OnViewDeInitialize();
    protected abstract void OnRefreshDataWhileOpened();
}

/// <summary>Prepares and opens a popup. Reports whether this was successful.</summary>
public interface IPopupInicializer
{
    void Initialize(Action? onSuccess, Action? onFailure);
    void DeInitialize();
}

/// <summary>Prepares the data of a popup, then opens the popup. Nothing opens if there is no data.</summary>
public abstract class BaseUIInitializer<DataType, PopupUI, PopupController> : Component, IPopupInicializer
    where DataType : class where PopupUI : UIElement where PopupController : BaseUIController<DataType, PopupUI>
{
    PopupController? popupController;

    public virtual void Initialize(Action? onSuccess, Action? onFailure)
    {
        if (PreparePopupData() is not { } data) { onFailure?.Invoke(); return; }
        var controller = popupController ??= Get<PopupController>() ?? AddPopupControllerRuntime();
        controller.GetPopup()?.Show();
        controller.Initialize(data);
        onSuccess?.Invoke();
    }

    public void ReinitializeWhileOpened()
    {
        if (Object.IsActive && PreparePopupData() is { } data) Refresh(data);
    }

    public virtual void DeInitialize() { }

    /// <summary>Adds the popup's controller to this component's object. Called if the object doesn't have one yet.</summary>
    protected abstract PopupController AddPopupControllerRuntime();
    protected abstract DataType? PreparePopupData();
    protected virtual void Refresh(DataType dataType) => popupController?.RefreshDataWhileOpened(dataType);
}

/// <summary>The base class for filling a popup or a panel with data. Subclasses define how this is done.</summary>
public abstract class BaseUIElementStrategy<UIElementData, View>
{
    public virtual void SetupPopupAccordingToData(UIElementData data, View uiElement) => ClearPopup(uiElement);
    protected abstract void ClearPopup(View uiElement);
}
