using System.Numerics;
using Raylib_cs;
using Wendmoor.Art;
using Wendmoor.Desktop.Window;
using Wendmoor.Platform.Ui;

namespace Wendmoor.Desktop;

/// <summary>Draws the elements of the interface, or the game's screens, so that a change of appearance can be checked at a glance.</summary>
public static class Gallery
{
    /// <param name="arguments">The arguments of the command "gallery", which are described by "--help". The language can also be "long"; see
    /// <see cref="LongTexts"/>.</param>
    public static int Write(IReadOnlyList<string> arguments)
    {
        var file = arguments.Count > 0 ? arguments[0] : "gallery.png";
        var screen = arguments.Count > 1 ? arguments[1] : "all";
        var (width, height) = arguments.Count > 3 ? (int.Parse(arguments[2]), int.Parse(arguments[3])) : (1280, 720);
        if (screen == "every") return WriteAllScreens(file, width, height, arguments);
        using var engine = new Engine();
        engine.Ui.Resize(width, height);
        GamePictures.Register(engine.Pictures);
        if (arguments.Contains("long")) LongTexts.Activate();
        else if (arguments.Count > 4) Texts.SetLanguage(arguments[4]);
        if (screen == "all") Show(engine.Ui);
        else if (Screens.Find(screen) is { } show) show(engine);
        else
        {
            Console.Error.WriteLine($"There is no screen \"{screen}\". There are: all {string.Join(' ', Screens.Names)}");
            return 2;
        }
        SaveScreenshot(engine, file, width, height);
        return 0;
    }

    /// <param name="arguments">If any words follow the size and the language, only screens whose names begin with one of them are drawn.</param>
    static int WriteAllScreens(string folder, int width, int height, IReadOnlyList<string> arguments)
    {
        Directory.CreateDirectory(folder);
        string[] names;
        using (new Engine()) names = [.. Screens.Names.Where(name => arguments.Count < 6 || arguments.Skip(5).Any(name.StartsWith))];
        OpenHiddenWindow(width, height);
        foreach (var name in names)
        {
            using var engine = new Engine();
            engine.Ui.Resize(width, height);
            GamePictures.Register(engine.Pictures);
            if (arguments.Contains("long")) LongTexts.Activate();
            else if (arguments.Count > 4) Texts.SetLanguage(arguments[4]);
            Screens.Find(name)!(engine);
            DrawToFile(engine, Path.Combine(folder, name + ".png"), width, height);
            foreach (var text in TextReport.FindTooLongTexts(engine.Ui)) Console.WriteLine($"{name}: {text}");
        }
        Raylib.CloseWindow();
        return 0;
    }

    static void OpenHiddenWindow(int width, int height) => WindowOpener.OpenOrExit(width, height, ConfigFlags.HiddenWindow);

    /// <summary>Draws an engine's interface in a hidden window, and saves a picture of it to a file.</summary>
    public static void SaveScreenshot(Engine engine, string file, int width, int height)
    {
        OpenHiddenWindow(width, height);
        DrawToFile(engine, file, width, height);
        Raylib.CloseWindow();
    }

    static void DrawToFile(Engine engine, string file, int width, int height)
    {
        using (var canvas = new UiCanvas(engine.Ui))
        {
            // Pictures of models are made over several frames, so frames are drawn until no picture is missing.
            for (var frame = 0; frame < 2 || (engine.Ui.Pictures.Requested.Count > 0 && frame < 300); frame++)
            {
                Raylib.BeginDrawing();
                Raylib.ClearBackground(new Color(122, 190, 92));
                canvas.Draw(engine.Ui, width, height);
                Rlgl.DrawRenderBatchActive();
                if (frame > 0 && engine.Ui.Pictures.Requested.Count == 0)
                {
                    var image = Raylib.LoadImageFromScreen();
                    Raylib.ExportImage(image, file);
                    Raylib.UnloadImage(image);
                }
                Raylib.EndDrawing();
            }
        }
    }

    static void Show(Ui ui)
    {
        var sheet = new Panel("Gallery", ui.Hud, Theme.Backdrop).Fill();
        AddButtons(sheet);
        AddTexts(sheet);
        AddIconsAndControls(sheet);
        for (var i = 0; i < 60; i++) ui.AdvanceAnimations(1 / 30f);
        AddPopups(sheet);
    }

    static void AddButtons(Element sheet)
    {
        (string Name, ButtonColours Look)[] colourSchemes = [("Green", Theme.Green), ("Blue", Theme.Blue),
            ("Orange", Theme.Orange), ("Violet", Theme.Violet), ("Red", Theme.Red), ("White", Theme.White)];
        string[] states = ["At rest", "Pressed", "Off"];
        for (var row = 0; row < states.Length; row++)
        {
            new Label(states[row], sheet, Theme.Bold(16)) { Text = states[row], Align = Align.Left }.Pin(Anchor.TopLeft, 90, 52, 24, 24 + row * 64);
            for (var i = 0; i < colourSchemes.Length; i++)
                new Button(colourSchemes[i].Name, sheet, colourSchemes[i].Look)
                {
                    Text = colourSchemes[i].Name, TextSize = 19, PressDepth = row == 1 ? 1
                    : 0, IsDisabled = row == 2
                }
                    .Pin(Anchor.TopLeft, 122, 52, 110 + i * 134, 24 + row * 64);
        }
    }

    static void AddTexts(Element sheet)
    {
        float y = 224;
        foreach (var size in (int[])[12, 14, 16, 18, 22, 30, 42])
        {
            var height = size * 1.25f;
            new Label($"Size {size}", sheet, Theme.Bold(14, Theme.SoftTextColour)) { Text = $"{size}", Align = Align.Left }.Pin(Anchor.TopLeft, 40, height, 24, y);
            new Label($"Body {size}", sheet, Theme.Body(size)) { Text = "Patients recover 25 % faster", Align = Align.Left }
                .Pin(Anchor.TopLeft, 600, height, 64, y);
            if (size < 30)
                new Label($"Bold {size}", sheet, Theme.Bold(size)) { Text = "Level 12 - 12,480 coins", Align = Align.Left }
                    .Pin(Anchor.TopLeft, 400, height, 470, y);
            y += height + 5;
        }
        new Label("Raised", sheet, Theme.CelebrationText) { Text = "Raised 42", Align = Align.Left }.Pin(Anchor.TopLeft, 260, 60, 680, y - 100);
        new CurvedLabel("Curved", sheet, Theme.Outlined(26, Theme.Orange.Outline)) { Text = "Grand opening!" }.Pin(Anchor.TopLeft, 260, 60, 680, y - 20);
        new Label("Scripts", sheet, Theme.Bold(20)) { Text = "Привет  Ελλάδα  Zażółć gęślą  日本語  简体中文  한국어", Align = Align.Left }
            .Pin(Anchor.TopLeft, 640, 30, 24, y + 2);
        new Label("Rich", sheet, Theme.Body(16))
        {
            Text = "<b>Rich</b> text: <color=#E0453F>red</color>, <size=24>large</size>, <color=#3E9E2F>good</color>", Align = Align.Left,
        }.Pin(Anchor.TopLeft, 400, 30, 24, 526);
        var narrow = new Panel("Narrow", sheet, Theme.Tile).Pin(Anchor.TopLeft, 130, 60, 440, 500);
        new Label("Long", narrow, Theme.Heading) { Text = "Krankenhausverwaltung für Fortgeschrittene" }.Fill(8, 4, 8, 4);
    }

    static void AddIconsAndControls(Element sheet)
    {
        IconArt[] icons = [Icons.Coin, Icons.Diamond, Icons.Energy, Icons.Star, Icons.Hammer, Icons.Friends, Icons.Quests,
            Icons.Gift, Icons.Lock, Icons.Clock, Icons.Clinic, Icons.Flask, Icons.Tree, Icons.PaintRoller];
        for (var i = 0; i < icons.Length; i++)
        {
            new Icon($"Icon {i}", sheet, icons[i]) { HasWhiteRim = true }.Centre(Anchor.TopLeft, 64, 64, 966 + i % 4 * 82, 54 + i / 4 * 84);
            new Icon($"Small {i}", sheet, icons[i]).Centre(Anchor.TopLeft, 20, 20, 1000 + i % 4 * 82, 80 + i / 4 * 84);
        }
        var row = new Element("Round", sheet) { Layout = Layout.Row(14) }.Pin(Anchor.TopLeft, 320, 60, 1090, 280);
        foreach (var (look, sign) in new[] { (Theme.Red, Symbols.Cross), (Theme.Green, Symbols.Plus), (Theme.Blue, Symbols.Info) })
            new Button("Round", row, look) { IsRound = true, Icon = sign }.Sized(44, 44);

        new Toggle("On", sheet) { IsOn = true }.Pin(Anchor.TopLeft, 64, 34, 932, 372);
        new Toggle("Off", sheet).Pin(Anchor.TopLeft, 64, 34, 1012, 372);
        new Slider("Slider", sheet) { Value = 0.6f }.Pin(Anchor.TopLeft, 150, 34, 1100, 372);
        new TextField("Field", sheet) { Text = "Wendmoor" }.Pin(Anchor.TopLeft, 170, 48, 932, 422);
        new DropDown("Choice", sheet) { Options = ["English", "Deutsch"] }.Pin(Anchor.TopLeft, 144, 48, 1112, 422);
        new ProgressBar("Bar", sheet) { Value = 0.35f, Text = "3 / 10" }.Pin(Anchor.TopLeft, 150, 30, 932, 486);
        new ProgressBar("Time", sheet, Theme.Violet) { Value = 0.8f, Text = "2 h 5 min" }.Pin(Anchor.TopLeft, 150, 30, 1100, 486);
        var badged = new Button("Badged", sheet, Theme.Orange) { IsRound = true, Icon = Icons.Hammer }.Pin(Anchor.TopLeft, 84, 84, 940, 540);
        new Badge("Badge", badged) { Count = 5 }.Offset = new Vector2(-10, 10);
        var list = new RowList<int>("List", sheet, rowSize: 34, parent => new Label("Row", parent, Theme.SmallText).FillWidthAtTop(34),
            (line, item, _) => ((Label)line).Text = $"Row {item}")
            .Pin(Anchor.TopLeft, 190, 150, 1060, 540);
        list.Items = [.. Enumerable.Range(1, 1000)];
        list.ScrollPosition = 60;
    }

    static void AddPopups(Element sheet)
    {
        float[] moments = [0.02f, 0.06f, 0.12f, 0.20f, 0.32f];
        for (var i = 0; i < moments.Length; i++)
        {
            var moment = moments[i];
            var dark = new Panel("Moment", sheet, Theme.Darkness with { Radius = 8 }).Pin(Anchor.TopLeft, 170, 140, 24 + i * 180, 570);
            dark.Style = dark.Style with { Face = Theme.Fade.MultiplyOpacity(Math.Min(1, moment / Durations.FadeIn)) };
            var frame = new Panel("Frame", dark, Theme.Frame).Centre(Anchor.Middle, 146, 112);
            new Panel("Sheet", frame).Fill(12, 34, 12, 12);
            new Label("Title", frame, Theme.Outlined(18, Theme.Blue.Outline)) { Text = "Title" }.FillWidthAtTop(32, 2);
            new Button("OK", frame, Theme.Green) { Text = "OK", TextSize = 16 }.Centre(Anchor.Middle, 90, 34, 0, 30);
            var t = MathF.Min(1, moment / Durations.PopupIn);
            frame.Zoom = 0.6f + 0.4f * Ease.OutBack(t);
            frame.Alpha = MathF.Min(1, t / 0.4f);
        }
    }
}
