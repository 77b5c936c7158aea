/*
 * Sends the player's progress and next attempt to the backend without making the caller wait, then
 * brings the local attempt number in line with the balancing data. Execute does nothing while
 * segmented levels are enabled. The request path depends on seed selection, and a request at game
 * start also updates the balancing analytics afterwards.
 */
using Modules.Level.Scripts.Service;
using Nelvora.Game.Analytics;
using Quillfen.Nelvora.Login;

namespace Levels;

/// <summary>If the game's own level lists are used, asks the backend how to balance the next level.</summary>
public sealed class RequestsLevelStateDataCommand(
    DlbRequestsType requestsType, DlbContext context, IContentBlockService contentBlockService, ILevelAttemptNumberService levelAttemptNumberService,
    IUserInfo userInfo, Container container)
{
    public void Execute()
    {
        if (!context.LevelStateService.SegmentedLevelsEnabled)
            Run().Forget();
    }

    private async Task Run()
    {
        var way = context.LevelStateService.SeedSelectionEnabled ? "calculate-v2" : "calculate";
        await context.LevelStateService.RequestsLevelStateData($"api/v1/users/{userInfo.UserId}/dlb/{way}", new LevelStatePayload
        {
            ProgressionType = contentBlockService.IsEndOfContent ? "nelvomaster" : "regular",
            LevelIndex = context.Progress,
            AttemptNumber = context.NextAttempt,
            LastActiveTime = SessionDurationTrackerData.LastActiveMilliseconds,
            RequestsType = requestsType,
        });
        // Only raises the number, and only by the first entry, if that is for the current level:
        // with one for attempt 4, a stored 1 becomes 3, while 3 or more stays. The analytics
        // update below runs after this.
        CatchUp();
        if (requestsType == DlbRequestsType.GameStart)
            container.Create<UpdateDlbAnalyticsDataCommand>().Execute();
    }

    /// <summary>The backend may know of attempts on another device.</summary>
    private void CatchUp()
    {
        if (context.Balancing?.Config is [var first, ..]
            && first.LevelIndex == context.Progress
            && levelAttemptNumberService.GetLevelAttemptNumber() < first.Attempt - 1)
            levelAttemptNumberService.SetLevelAttemptNumber(first.Attempt - 1);
    }
}
