using System.Numerics;
using Wendmoor.Platform.Ui;

namespace Wendmoor.SimpleUI;

/// <summary>Why something hangs over the map. What comes later in the list makes way for what comes earlier.</summary>
public enum MarkKind
{
    /// <summary>Here something can be done at once: it never makes way.</summary>
    Call,
    /// <summary>Somebody has no work.</summary>
    Dream,
    /// <summary>Something that the player hasn't looked at yet.</summary>
    News,
    /// <summary>Only tells something.</summary>
    Hint,
}

/// <summary>
/// Keeps the marks over the map so few that one sees the people beneath. Whatever can be taken hangs there anyway; what is added here comes
/// as that is tidied away, and of equal ones side by side there is only one.
/// </summary>
public sealed class MapMarks : Component
{
    const int Most = 12;
    const float LooksEvery = 0.25f, SideBySide = 130;

    sealed record Mark(Element Element, MarkKind Kind, object Of, int Number)
    {
        public bool Shows = true;

        public void Show(bool shows)
        {
            if (shows == Shows) return;
            Shows = shows;
            var from = Element.Alpha;
            Element.Animate(Pace.Appear, t => Element.Alpha = float.Lerp(from, shows ? 1 : 0, t), channel: nameof(Element.Alpha));
        }
    }

    readonly List<Mark> marks = [];
    readonly List<(object Of, Vector2 Place)> shown = [];
    int added;

    /// <param name="of">Equal for marks that say the same.</param>
    public void Add(Element mark, MarkKind kind, object of) => marks.Add(new(mark, kind, of, added++));

    protected override void OnStarted() => Run(Look());

    IEnumerator<float> Look()
    {
        while (true)
        {
            ChooseWhatShows();
            yield return Routines.Seconds(LooksEvery);
        }
    }

    void ChooseWhatShows()
    {
        marks.RemoveAll(static mark => mark.Element.IsDestroyed);
        if (marks.Count == 0) return;
        // Who shows already stays rather than makes way for its equal.
        marks.Sort(static (one, other) => one.Kind != other.Kind ? one.Kind - other.Kind : one.Shows != other.Shows ? (one.Shows ? -1 : 1)
            : one.Number - other.Number);
        shown.Clear();
        var (ui, free) = (Engine.Current.Ui, Most);
        foreach (var child in ui.World.Children)
            if (child is Element { Active: true, Follows: not null } other && ui.IsInView(other.Area.Centre)) free--;
        foreach (var mark in marks)
            if (mark.Element.Active && ui.IsInView(mark.Element.Area.Centre)) free++;
        foreach (var mark in marks)
        {
            if (!mark.Element.Active) continue;
            var place = mark.Element.Area.Centre;
            var isInView = ui.IsInView(place);
            var shows = (mark.Kind == MarkKind.Call || !isInView || free > 0) && !HasEqualBeside(mark.Of, place);
            mark.Show(shows);
            if (!shows) continue;
            shown.Add((mark.Of, place));
            if (isInView) free--;
        }
    }

    bool HasEqualBeside(object of, Vector2 place)
    {
        foreach (var other in shown)
            if (other.Of.Equals(of) && Vector2.DistanceSquared(other.Place, place) < SideBySide * SideBySide) return true;
        return false;
    }
}
