namespace Wendmoor.Core;

public class BaseNotificationEventArgs(string? message = null) : EventArgs
{
    public readonly string? message = message;

    public virtual object?[] ToObjectArray() => [message];

    public override bool Equals(object? other) => other is BaseNotificationEventArgs args && args.message == message;

    public override int GetHashCode() => unchecked((message?.GetHashCode() ?? 0) + 795549828);
}
