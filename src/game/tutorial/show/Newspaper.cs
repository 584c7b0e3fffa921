namespace Wendmoor.TutorialSystem;

/// <summary>The town's newspaper, which spins onto the screen to tell the player about something new.</summary>
static class Newspaper
{
    const float Width = 860, Height = 560, Padding = 36, TiltDegrees = -2;
    const int AsideCount = 6;

    static readonly Colour Ink = Colour.Hex(0x3B3A44), LightInk = Colour.Hex(0x8B867C);
    static readonly PanelStyle Paper = new(Fill.Gradient(0xFFFBEF, 0xF3EAD3), 4) { ShadowBlur = 26, ShadowDrop = 14 },
        Sheet = Paper with { Face = Fill.Gradient(0xEFE6D0, 0xE2D7BC), ShadowBlur = 0 };

    /// <summary>For each newspaper, the name of its story, as used in the keys of its texts, and the models shown in its photograph.</summary>
    static readonly Dictionary<StepTag, (string Story, string[] Photo)> stories = new()
    {
        [StepTag.newspaper_1] = ("HOSPITAL_NAME", ["BlueDoc", "Speaker(Emma Bust Speaks 0)"]),
        [StepTag.epidemy_newspaper] = ("TUTORIAL_EPIDEMY", ["Speaker(Leo Bust Suffers 0)", "Speaker(Bob Bust Suffers 0)"]),
        [StepTag.newspaper_2] = ("WISE_BOOSTER", ["Speaker(Wise Bust Speaks 0)", "Booster(0)"]),
        [StepTag.NL_newspaper_lvl_10] = ("WISE_BOOSTER", ["Speaker(Wise Bust Speaks 0)", "Booster(0)"]),
        [StepTag.NL_newspaper_lvl_11] = ("LVL11", ["2xBedsRoom", "Speaker(Bob Bust Blinks 0)"]),
        [StepTag.NL_newspaper_lvl_13] = ("LVL13", ["Speaker(Kid Bust Speaks 0)", "Speaker(BubbleBoy Bust Smiles 0)"]),
        [StepTag.NL_newspaper_lvl_19] = ("LVL19", ["garden_gnome", "Speaker(Emma Bust Smiles 0)"]),
        [StepTag.NL_newspaper_lvl_20] = ("LVL20", ["GreenDoc", "YellowDoc"]),
        [StepTag.NL_newspaper_lvl_30] = ("LVL30", ["Ward(ambulance)"]),
        [StepTag.NL_newspaper_lvl_42] = ("LVL42", ["Ward(bed)"]),
        [StepTag.NL_newspaper_diagnosis] = ("DIAGNOSIS", ["Xray", "Speaker(Leo Bust Speaks 0)"]),
        [StepTag.NL_newspaper_epidemy] = ("EPIDEMY", ["Speaker(Emma Bust Speaks 0)", "Speaker(Wise Bust Blinks 0)"]),
        [StepTag.NL_newspaper_probe_tables] = ("PROBE_TABLES", ["ProbTab", "ProbTab"]),
        [StepTag.NL_newspaper_patio_decos] = ("PATIO_DECO", ["garden_gnome", "Animal(Deer)"]),
        [StepTag.bacteria_newspaper] = ("TUTORIAL_BACTERIA", ["Ward(bed)", "Speaker(Emma Bust Suffers 0)"]),
    };

    public static IEnumerable<StepTag> AllSteps => stories.Keys;

    /// <param name="hospital">The hospital's name, escaped for rich text.</param>
    public static TapOverlay Open(StepTag newspaperStepTag, string hospital, Action onTapped)
    {
        if (!stories.TryGetValue(newspaperStepTag, out var story))
        {
            Log.Error($"INCORRECT NEWSPAPER STEP TAG! {newspaperStepTag}");
            story = stories[StepTag.newspaper_1];
        }
        SoundsController.Instance.PlayPatientCardOpen();
        var page = SpeakerPage.AddDarkOverlay(onTapped);
        var stack = new Element("Newspaper", page).Centre(Anchor.Middle, Width, Height, 0, -22);
        new Panel("Inner pages", stack, Sheet) { BlocksPointer = false, Angle = 1.6f }.Fill(4, 6, -4, -4);
        var paper = new Panel("Front page", stack, Paper) { BlocksPointer = false }.Fill();

        AddLine(paper, y: 74, thickness: 3);
        AddLine(paper, y: 104, thickness: 1);
        new Label("Name", paper, Theme.Bold(46, Ink)).WithTextKey("NEWSPAPERS/NAME").FillWidthAtTop(58, 14, Padding);
        new Label("Edition", paper, Theme.Body(16, LightInk)) { Align = Align.Left }.WithTextKey("NEWSPAPERS/EDITION").FillWidthAtTop(24, 79, Padding);
        new Label("Price", paper, Theme.Body(16, LightInk)) { Align = Align.Right }.WithTextKey("NEWSPAPERS/PRICE").FillWidthAtTop(24, 79, Padding);
        new Label("Headline", paper, Theme.Bold(42, Ink)) { Wraps = true }.WithTextKey($"NEWSPAPERS/{story.Story}_TITLE", hospital).FillWidthAtTop(96, 112, Padding);

        const float PhotoWidth = 340, PhotoHeight = 234, PhotoTop = 218;
        var photo = new Panel("Photograph", paper, new PanelStyle(Fill.Gradient(0xF1EBDD, 0xD6CCB6), Radius: 3)) { BlocksPointer = false, IsGrey = true }
            .Pin(Anchor.TopLeft, PhotoWidth, PhotoHeight, Padding, PhotoTop);
        var pictureSize = story.Photo.Length == 1 ? 222f : 200;
        for (var i = 0; i < story.Photo.Length; i++)
            new OutlinedPicture($"Sight {i + 1}", photo, story.Photo[i]).Centre(Anchor.Bottom, pictureSize, pictureSize, story.Photo.Length == 1 ? 0 : (i * 2 - 1) * 68, -pictureSize / 2 - OutlinedPicture.OutlineWidth);
        new Panel("Rim", photo, new PanelStyle(Colour.Clear, Radius: 3) { Border = 4, BorderColour = Ink }) { BlocksPointer = false }.Fill();
        new Label("Article", paper, Theme.Body(25, Ink)) { Wraps = true, Align = Align.Left, IsTextAtTop = true }.WithTextKey($"NEWSPAPERS/{story.Story}_ARTICLE", hospital)
            .Pin(Anchor.TopLeft, Width - 2 * Padding - PhotoWidth - 24, PhotoHeight, Padding + PhotoWidth + 24, PhotoTop - 4);

        AddLine(paper, y: Height - 92, thickness: 1);
        for (var i = 0; i < 2; i++)
            new Label($"Aside {i + 1}", paper, Theme.Body(17, Ink)) { Wraps = true, Align = Align.Left }
                .WithTextKey($"NEWSPAPERS/ASIDE_{((int)newspaperStepTag * 2 + i) % AsideCount}")
                .Pin(Anchor.BottomLeft, Width / 2 - Padding - 16, 62, i == 0 ? Padding : Width / 2 + 16, -18);
        new Panel("Between", paper, new PanelStyle(LightInk, Radius: 0)) { BlocksPointer = false }.Pin(Anchor.Bottom, 1, 50, 0, -24);

        stack.Angle = TiltDegrees;
        stack.Animate(seconds: 0.6f, t => (stack.Angle, stack.Zoom) = (TiltDegrees - 540 * (1 - t), 0.05f + 0.95f * t), Ease.Out, channel: nameof(stack.Angle));
        page.Hint = new ContinueHint(page) { Active = false }.Pin(Anchor.Bottom, 420, 40, y: -16);
        return page;
    }

    static void AddLine(Element paper, float y, float thickness) =>
        new Panel("Line", paper, new PanelStyle(Ink, Radius: 0)) { BlocksPointer = false }.FillWidthAtTop(thickness, y, Padding);

    /// <summary>A picture with a dark outline. Without the outline, it would be hard to see in the photograph, which has no colours.</summary>
    sealed class OutlinedPicture(string name, SceneObject parent, string model) : Picture(name, parent, model)
    {
        const int OutlineCopies = 12;
        public const float OutlineWidth = 2.5f;

        protected override void Paint(Painter painter)
        {
            for (var i = 0; i < OutlineCopies; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / OutlineCopies);
                painter.Picture(Model, new Rect(cos * OutlineWidth, sin * OutlineWidth, Extent.X, Extent.Y), tint: Ink);
            }
            base.Paint(painter);
        }
    }
}
