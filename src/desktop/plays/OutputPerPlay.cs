using System.Text;

namespace Wendmoor.Desktop.Plays;

/// <summary>Separates the output of plays that run side by side. Each play's output includes that of its tasks and threads.</summary>
/// <param name="fallback">Receives everything that wasn't written by a play.</param>
sealed class OutputPerPlay(TextWriter fallback) : TextWriter
{
    readonly AsyncLocal<StringWriter?> currentWriter = new();

    public override Encoding Encoding => Encoding.UTF8;

    /// <summary>Starts collecting the output of the current play, and returns the writer that receives it.</summary>
    public StringWriter StartCollecting() => currentWriter.Value = new StringWriter();

    public override void Write(char letter) => Write([letter]);
    public override void Write(string? text) => Write(text.AsSpan());
    public override void Write(char[] buffer, int index, int count) => Write(buffer.AsSpan(index, count));
    public override void WriteLine(string? text) => Write(text + NewLine);

    public override void Write(ReadOnlySpan<char> text)
    {
        var writer = currentWriter.Value ?? fallback;
        lock (writer) writer.Write(text);
    }
}
