using Wendmoor.Art;

namespace Wendmoor.Maternity;

/// <summary>
/// The info popup's page about the blood test. It says what the test does, what it costs, how long it takes and how many tests there have been. A
/// button opens the card of the next mother to be tested, if there is one.
/// </summary>
static class BloodTestInfoPage
{
    const float TileWidth = 140, Gap = 10;

    public static void Fill(InfoPopUp page, MaternityBloodTestRoomInfo info)
    {
        var cost = Mothers.IsBeforeFirstDeparture ? 0 : MaternityCoreLoopParametersHolder.GetBloodTestCostInCoins();
        page.SetTexts(info.BloodTestRoomDecription);
        page.Facts.Layout = Layout.Column(Gap, across: Align.Left);
        var numbers = new Element("Numbers", page.Facts) { Layout = Layout.Row(Gap) }.Sized(3 * TileWidth + 2 * Gap, 112);
        AddFact(Icons.Coin, cost < 1 ? Texts.Get("FREE") : Texts.FormatNumber(cost), "BLOOD_TEST/PRICE");
        AddFact(Icons.Clock, UIController.GetFormattedShortTime(MaternityCoreLoopParametersHolder.BloodTestTime), "BLOOD_TEST/TAKES");
        AddFact(MaternityIcons.BloodTest, Texts.FormatNumber((page.Current as IInfoSubject)?.CompletedWorkCount ?? 0), "BLOOD_TEST/SO_FAR");
        new Button("Next", page.Facts, Theme.Green)
        {
            Clicked = () =>
            {
                if (BloodTestHover.MothersToTest.Any()) page.Exit(hidePopupWithShowMainUI: false);
                BloodTestHover.ShowNextMotherCard();
            },
        }.WithTextKey("BLOOD_TEST/WHO_IS_NEXT").Sized(3 * TileWidth + 2 * Gap, 50);

        void AddFact(IconArt icon, string value, string captionKey) =>
            page.AddFact(icon, value, captionKey, StandardEventKeys.generalData).Sized(TileWidth, 112).SetParent(numbers);
    }
}
