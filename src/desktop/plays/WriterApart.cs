using System.Text;

namespace Wendmoor.Desktop.Plays;

/// <summary>Keeps apart what plays write that run side by side, the tasks and threads they start included.</summary>
/// <param name="others">Gets what no play has written.</param>
sealed class WriterApart(TextWriter others) : TextWriter
{
    readonly AsyncLocal<StringWriter?> own = new();

    public override Encoding Encoding => Encoding.UTF8;

    /// <summary>From now on what this flow of execution writes is found there.</summary>
    public StringWriter Begin() => own.Value = new StringWriter();

    public override void Write(char letter) => Write([letter]);
    public override void Write(string? text) => Write(text.AsSpan());
    public override void Write(char[] buffer, int index, int count) => Write(buffer.AsSpan(index, count));
    public override void WriteLine(string? text) => Write(text + NewLine);

    public override void Write(ReadOnlySpan<char> text)
    {
        var writer = own.Value ?? others;
        lock (writer) writer.Write(text);
    }
}
