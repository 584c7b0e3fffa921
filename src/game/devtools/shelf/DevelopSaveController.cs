namespace Wendmoor.DevTools.Shelf;

/// <summary>The scene before the loading scene, for developers. It offers a shelf of test hospitals to start from.</summary>
public sealed class DevelopSaveController : Component
{
    public const string SceneName = "DevelopScene";

    readonly VersionSave[] versions = DevelopSaveLoadController.Versions;
    readonly Dictionary<string, Button> versionButtons = [];
    ScrollView savesView = null!;
    Label heading = null!;

    public static IEnumerator<float> Build()
    {
        new SceneObject("Shelf").Add<DevelopSaveController>();
        yield return 1;
    }

    protected override void OnStarted()
    {
        var screen = new Panel("Shelf", Engine.Current.Ui.Popups, Theme.Darkness).Fill();
        var frame = new Panel("Frame", screen, Theme.Frame).Centre(Anchor.Middle, 1120, 660);
        new Label("Title", frame, Theme.PopupTitle) { Text = "Test hospitals" }.FillWidthAtTop(56, 4, 56);
        var sheet = new Panel("Sheet", frame, Theme.Sheet).Fill(12, 62, 12, 12);

        new Label("Version", sheet, Theme.Heading) { Text = "Saved by version" }.Pin(Anchor.TopLeft, 200, 28, 20, 14);
        var list = new ScrollView("Versions", sheet).Pin(Anchor.TopLeft, 200, 450, 20, 48);
        list.Content.Layout = Layout.Column(gap: 8, new Insets(4, 4, 14, 8));
        foreach (var version in versions)
            versionButtons[version.Version] = new Button(version.Version, list.Content)
            {
                Text = version.Version == LoadingGame.version ? $"{version.Version} (today)" : version.Version,
                Clicked = () => OnVersionSelect(version.Version),
            }.FillColumnWidth(46);

        heading = new Label("Heading", sheet, Theme.Heading).Pin(Anchor.TopLeft, 820, 28, 240, 14);
        savesView = new ScrollView("Saves", sheet).Pin(Anchor.TopLeft, 830, 450, 240, 48);
        savesView.Content.Layout = Layout.Grid(columns: 3, gap: 10, new Insets(4, 4, 14, 8));
        new Button("Own", sheet, Theme.Green) { Text = "My own hospital", TextSize = Theme.MainButtonTextSize, Clicked = RunNormal }
            .Pin(Anchor.Bottom, 300, 54, y: -12);

        OnVersionSelect(versions[0].Version);
        Engine.Current.Ui.Focus.AddScope(screen);
    }

    void OnVersionSelect(string version)
    {
        heading.Text = version == LoadingGame.version ? "Neighbours, by level" : $"Rowan House, as version {version} wrote it";
        foreach (var (other, button) in versionButtons) button.Colours = other == version ? Theme.Green : Theme.White;
        foreach (var old in savesView.Content.Children.ToArray()) old.Destroy();
        savesView.ScrollPosition = 0;
        foreach (var name in DevelopSaveLoadController.GetSaves(version, versions))
            new Button(name, savesView.Content, Theme.Blue) { Text = name, Clicked = () => ChooseSave(version, name) }.Sized(262, 46);
    }

    static void ChooseSave(string version, string name)
    {
        DevelopSaveHolder.Instance = new(version, name);
        RunNormal();
    }

    static void RunNormal() => Engine.Current.Scenes.Load("LoadingScene");
}
