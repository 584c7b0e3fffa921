using Wendmoor.Platform.Services;
using static Wendmoor.Tests.TaskRunner;

namespace Wendmoor.Tests;

public sealed class DelayedSaveTests
{
    const string Id = "home";

    /// <summary>
    /// The answer to the first save was lost, so the second one has to read the row. In the meantime, the player loads what another device has
    /// saved. If the late answer then counted, the game would believe that the other device had saved once more, and would stop saving.
    /// </summary>
    [Fact]
    public void A_late_answer_never_replaces_what_is_known_about_a_row_that_has_been_loaded_since()
    {
        for (var stepsBeforeLoading = 0; stepsBeforeLoading < 12; stepsBeforeLoading++)
        {
            using var engine = new Engine();
            CognitoEntry.AuthCognito();
            var here = new SaveConflictResolver(static _ => { });
            OutsideServices.Current.Tables.State = ServiceState.Mute;
            Assert.Throws<HttpRequestException>(() => WaitFor(here.WriteToTables(CreateRecord(here))));
            OutsideServices.Current.Tables.State = ServiceState.Online;

            var delayedSave = here.WriteToTables(CreateRecord(here));
            for (var i = 0; i < stepsBeforeLoading; i++) engine.Step();
            var loadedRecord = CreateRecord(new SaveConflictResolver(static _ => { }));
            here.PrepareToLoad(Id, loadedRecord, local: null);
            here.RememberSaveHistory(Id, loadedRecord);
            while (!delayedSave.IsCompleted) engine.Step();

            Assert.True(here.TryGetKnownRow(Id, out var knownRow));
            Assert.Equal(RowStamp.Of(loadedRecord), knownRow);
        }
    }

    static Save CreateRecord(SaveConflictResolver signer)
    {
        var record = new Save { ID = Id, saveDateTime = 1 };
        signer.Sign(record);
        return record;
    }
}
