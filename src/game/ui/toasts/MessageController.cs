namespace Wendmoor.SimpleUI;

/// <summary>
/// Shows toasts, which are short messages such as confirmations and refusals. If a toast has a number, the key of its text is "TOAST/number".
/// </summary>
public sealed class MessageController : Component
{
    sealed class Slot { public MessageController? Controller; }
    static readonly PerRun<Slot> slot = new(() => new());

    const int PoolAmount = 1;

    readonly Queue<Message> messageQueue = [];
    bool isOverride;
    int override_id, stacked_id;

    public static MessageController? instance => slot.Value.Controller is { IsDestroyed: false } controller ? controller : null;

    public Message? lastMessage { get; private set; }

    static string GetTextKey(int id) => $"TOAST/{id}";

    protected override void OnCreated()
    {
        slot.Value.Controller = this;
        for (var i = 0; i < PoolAmount; i++) messageQueue.Enqueue(Message.Make(Engine.Current.Ui.Toasts));
    }

    public void ShowMessage(Toast toast) => ShowMessage((int)toast);

    public void ShowMessage(int id, bool toUpperCase = false)
    {
        if (isOverride) id = override_id;
        var text = Texts.Has(GetTextKey(id)) ? Texts.Get(GetTextKey(id)) : "THERE IS NO TEXT";
        ShowMessage(toUpperCase ? Texts.ToCapitals(text) : text);
    }

    /// <summary>Shows a text as a toast, instead of the previous one.</summary>
    public void ShowMessage(string text)
    {
        lastMessage = messageQueue.Dequeue();
        messageQueue.Enqueue(lastMessage);
        lastMessage.Initialize(text);
    }

    public void ShowLockedMastershipMessage() => ShowMessage(Texts.Get("UNLOCK_MASTERSHIP", BundleManager.GetMastershipMinLevel()));

    /// <summary>
    /// Shows the toast when the mouse button is released or Enter is pressed. Otherwise, a player who moves an object would see a refusal for
    /// every tile on the way. Escape cancels the toast.
    /// </summary>
    public void ShowMessageWithoutStacking(int id) => stacked_id = isOverride ? override_id : id;

    public void DisableStackedMessage() => stacked_id = 0;

    /// <summary>Replaces every numbered toast with this one until <see cref="DisableOverrideMessages"/> is called.</summary>
    public void OverrideAllMessagesTo(int id)
    {
        isOverride = true;
        override_id = id;
    }

    public void DisableOverrideMessages()
    {
        isOverride = false;
        override_id = -1;
    }

    protected override void OnFrame()
    {
        if (stacked_id <= 0) return;
        var input = Engine.Current.Input;
        var isTriggered = input.WasReleased(MouseButton.Left) || input.WasPressed(Key.Enter);
        if (isTriggered) ShowMessage(stacked_id);
        if (isTriggered || input.WasPressed(Key.Escape)) stacked_id = 0;
    }
}
