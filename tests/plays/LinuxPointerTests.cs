using Wendmoor.Desktop.Window;

namespace Wendmoor.Plays.Tests;

public sealed class LinuxPointerTests
{
    const long LeftButton = 0x100, RightButton = 0x400;

    /// <summary>On some desktops, Alt and the right button open the window's menu anywhere on the window.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void A_click_that_closes_a_menu_isnt_taken_for_one_that_the_desktop_passes_on(bool isOpeningReported)
    {
        Assert.Null(LinuxPointer.HandleCrossing(isEntry: false, isGrab: true, LeftButton));
        Assert.Null(LinuxPointer.HandleCrossing(isEntry: true, isGrab: false, LeftButton));
        if (isOpeningReported) Assert.Null(LinuxPointer.HandleCrossing(isEntry: false, isGrab: true, RightButton));
        Assert.True(LinuxPointer.HandleCrossing(isEntry: true, isGrab: false, LeftButton));
    }
}
