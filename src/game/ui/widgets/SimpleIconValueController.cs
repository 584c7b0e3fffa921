using System.Globalization;
using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

public enum ValueFormat { simple = 0, simpleSigned = 1, percent = 2 }

public enum IconType { coin = 0, diamond = 1, exp = 2, positiveEnergy = 3, time = 4 }

/// <summary>An icon and a value beside it, such as a coin and a price.</summary>
public sealed class SimpleIconValueController : Element
{
    readonly Icon icon;
    readonly Label value;

    public SimpleIconValueController(string name, SceneObject? parent = null, TextStyle? style = null, float height = 28) : base(name, parent)
    {
        Layout = Platform.Ui.Layout.Row(6);
        AutoSize = AutoSize.Width;
        Size = new(0, height);
        icon = new Icon("Icon", this).Sized(height, height);
        value = new Label("Value", this, style ?? Theme.Heading) { AutoSize = AutoSize.Both };
    }

    public void SetIconValueObject(float number, ValueFormat format, IconType iconType) => SetIconValueObject(Format(number, format), iconType);

    public void SetIconValueObject(string valueText, IconType iconType)
    {
        icon.Art = GetIconOfType(iconType);
        value.Text = valueText;
    }

    /// <summary>Formats a number as "5", "+ 5" or "- 10%", for example. Zero has no sign.</summary>
    public static string Format(float number, ValueFormat format)
    {
        var text = MathF.Abs(number).ToString(CultureInfo.InvariantCulture);
        var sign = number == 0 || format == ValueFormat.simple ? number < 0 ? "-" : "" : number > 0 ? "+ " : "- ";
        return sign + text + (format == ValueFormat.percent ? "%" : "");
    }

    public static IconArt GetIconOfType(IconType type) => type switch
    {
        IconType.coin => Icons.Coin,
        IconType.diamond => Icons.Diamond,
        IconType.exp => Icons.Star,
        IconType.positiveEnergy => Icons.Energy,
        _ => Icons.Clock,
    };
}
