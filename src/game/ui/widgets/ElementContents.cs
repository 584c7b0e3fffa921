using System.Collections;

namespace Wendmoor.SimpleUI;

/// <summary>
/// Replaces what is in an element only when it has changed. Panels are updated all the time, and a replaced element would lose a press, a drag,
/// the keyboard focus or an animation.
/// </summary>
public static class ElementContents
{
    sealed class ShownContents : Component
    {
        public object? Value;
        public bool IsKnown;
    }

    /// <summary>Fills an element, unless it already shows the same.</summary>
    /// <param name="contents">Everything on which the new children depend, for example a record, or an array, whose items are compared.</param>
    /// <param name="fill">Adds the new children. The previous ones have already been destroyed.</param>
    public static void ShowContents<TElement, TContents>(this TElement element, TContents contents, Action<TElement, TContents> fill) where TElement : Element
    {
        var shown = element.Get<ShownContents>() ?? element.Add<ShownContents>();
        if (shown.IsKnown && StructuralComparisons.StructuralEqualityComparer.Equals(shown.Value, contents)) return;
        shown.Value = contents;
        shown.IsKnown = true;
        while (element.Children.Count > 0) element.Children[^1].Destroy();
        fill(element, contents);
    }

    /// <summary>Makes sure that the elements below this one are filled anew, even if they seem to show the same.</summary>
    internal static void ForgetAllWithin(Element element)
    {
        foreach (var shown in element.GetAllInChildren<ShownContents>(includeInactive: true)) shown.IsKnown = false;
    }
}
