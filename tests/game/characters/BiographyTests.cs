namespace Wendmoor.Tests;

public class BiographyTests
{
    [Theory]
    [InlineData("1*1*1*False*0*33*NAME_FEMALE_1_3*SURNAME_1_4*2*5*1*7*8*3")]
    [InlineData("0*0*1*True*120*40*Ann*Other*2*5*1*7*8*0")]
    [InlineData("2*0*5*False*0*0*NAME_MALE_2_0**1*2*0*3*0*7")]
    public void A_persons_biography_is_written_as_it_was_read(string text) => Assert.Equal(text, Biography.Read(text)!.ToString());

    [Theory]
    [InlineData("")]
    [InlineData("0*0*1*False*0*29*NAME_BOB")]
    [InlineData("0*0*1*False*0*old*NAME_BOB*SURNAME_WRITE*7*7*1")]
    [InlineData("0*0*1*true*soon*29*NAME_BOB*SURNAME_WRITE*7*7*1")]
    [InlineData("3*0*1*False*0*29*NAME_BOB*SURNAME_WRITE*7*7*1")]
    [InlineData("0*2*1*False*0*29*NAME_BOB*SURNAME_WRITE*7*7*1")]
    [InlineData("0*0*0*False*0*29*NAME_BOB*SURNAME_WRITE*7*7*1")] // doctors have no biography
    [InlineData("0*0*1*False*p*29*NAME_BOB*SURNAME_WRITE*7*7*1")]
    [InlineData("0*0*1*False*0*29*NAME_BOB*SURNAME_WRITE*7*-7*1")]
    public void An_invalid_biography_changes_nothing(string text)
    {
        var info = new ClinicCharacterInfo { Name = "Ann", personalBIO = "before" };
        Assert.False(info.ReadBiography(text));
        Assert.Equal(("Ann", "before"), (info.Name, info.personalBIO));
    }

    [Fact]
    public void An_old_short_biography_leaves_likes_and_dislikes_unchanged()
    {
        var info = new ClinicCharacterInfo { Likes = 5, Dislikes = 6, BloodType = BloodType.ABm };
        Assert.True(info.ReadBiography(Biography.FirstEverPatient));
        Assert.Equal((29, "NAME_BOB", 7, 5, 6, BloodType.ABm), (info.Age, info.Name, info.Looks.Head, info.Likes, info.Dislikes, info.BloodType));
    }
}
