using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Common.Common.BetweenLevels;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.OfflineMode;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>What a streak quest shows in a level, and between two of them.</summary>
public sealed class QuestAmongLevels(
    string eventId, TournamentLiveOpModel model, TournamentLiveOpViewController views, ITournamentStatesProvider states,
    IBoardBackgroundControllersProvider backgrounds, IBetweenLevelsEventsProvider betweenLevels, IOfflineService offline, IGameStateManager gameState)
{
    /// <param name="data">Returns the latest data from the backend.</param>
    /// <param name="showClimbers">Shows the climbers. Gets the source for reports.</param>
    public void Begin(Func<TournamentLiveOpData> data, Action<string> showClimbers) =>
        betweenLevels.Register(new(eventId, data().Priority ?? 0, source => ShouldShowBetweenLevels(data(), source), showClimbers));

    public void End()
    {
        backgrounds.UnRegister(eventId);
        betweenLevels.UnRegister(eventId);
    }

    /// <summary>While the player climbs, the stalk is around the board.</summary>
    public void Dress(TournamentLiveOpData data, bool isClimbing)
    {
        if (data.IsStreakQuest
            && isClimbing
            && data.Settings?.ShowLevelBackground == TournamentLiveOpConst.On
            && views.GetLeaderboardBackgroundAsset() is { } background)
            backgrounds.Register(eventId, background, data.Priority ?? 0);
        else
            backgrounds.UnRegister(eventId);
    }

    private bool ShouldShowBetweenLevels(TournamentLiveOpData data, string source) =>
        gameState.GameState != GameState.DAILYQUEST
        && !(offline.IsEnable && !offline.IsOnline)
        && data.Settings?.LeaderboardBetweenLevels == TournamentLiveOpConst.On
        && !model.IsFallingAlreadySeen
        && (states.IsInCooldown || source is LiveOpConst.AreYouSure or LiveOpConst.Restart || model.LastLeaderboardSeenScore < states.CurrentScore);
}
