/*
 * Lines up the lobby's popups for a session start or a return from a level, and binds the services
 * behind them. GetActions picks the list by the kind of request; other kinds get an empty one. At
 * a start the whole list is queued, and calls such as daily.Offer find out only when they run
 * whether something is due. After a level the checks come first, and what isn't due is left out.
 */
using Data.DataBaseNS;
using Modules.NotifyRewardSystem.Scripts;
using Nelvora.Core;
using Nelvora.Game.GameLoop.Environment;
using Nelvora.Game.Reminders;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.States;

namespace Nelvora.Game.Returning;

/// <summary>The popups for a player who comes back to the game or from a level, one after another.</summary>
public sealed class ReturningActions(
    WelcomeBackService absence, DailyRewardService daily, StuckAtOneLevelReminder stuck,
    CommunityService community, ITimeProvider time, IRewardShow rewards)
    : ILobbyActionSource
{
    /// <summary>
    /// At a start this comes after DeeplinkService, which returns -20, so the gift of a link is
    /// shown first.
    /// </summary>
    public int OrderAt(RequestFrom requestFrom) => requestFrom == RequestFrom.SessionStart ? -10 : 10;

    public IEnumerable<IAction> GetActions(RequestFrom requestFrom, int priority) => requestFrom switch
    {
        RequestFrom.SessionStart => AtStart(priority),
        RequestFrom.ReturnToLobby => AfterLevel(LevelHistoryData.GetLastLevelHistory(), priority),
        _ => [],
    };

    private IEnumerable<IAction> AtStart(int priority) =>
    [
        new CollectAnimationGameAction(priority, rewards), Show(absence.Greet, priority), Show(daily.Offer, priority),
        new DailyLoginGameAction(priority, time),
        Show(() => stuck.Give(NotifySystemRewardCondition.SessionStart), priority), Show(InviteAtStart, priority),
    ];

    /// <summary>Each start counts for the pause between two invitations.</summary>
    private Task InviteAtStart() =>
        community.ShouldShowAtSessionStart() ? community.Invite(CommunityPopUpOpenLocation.SessionStart) : Task.CompletedTask;

    /// <summary>Returns only the actions that are due, so that without any the player goes on at once.</summary>
    private IEnumerable<IAction> AfterLevel(LevelHistory level, int priority)
    {
        // This body runs only as the caller enumerates it, so what is due is decided then and not
        // when GetActions is called. Other game states become NotInitialized, which stuck.IsDue
        // has to judge as well.
        var condition = level.gameState switch
        {
            GameState.NORMALSEQUENCE => NotifySystemRewardCondition.OnLevelWinNormalSequence,
            GameState.DAILYQUEST => NotifySystemRewardCondition.OnLevelWinDaily,
            _ => NotifySystemRewardCondition.NotInitialized,
        };
        if (stuck.IsDue(condition))
            yield return new StuckChestGameAction(priority, () => stuck.Give(condition));
        if (DailyLoginGameAction.IsDue(DailyLoginGameAction.Today(time)))
        {
            yield return new DailyLoginGameAction(priority, time);
            // The level's own rewards have flown by then, so the present needs an action of its own to fly.
            yield return new CollectAnimationGameAction(priority, rewards);
        }
        if (community.ShouldShowAtLobbyReturn())
            yield return Show(() => community.Invite(CommunityPopUpOpenLocation.LobbyReturn), priority);
    }

    private static RunTaskGameAction Show(Func<Task> show, int priority) => new(show, priority);

    /// <summary>
    /// A type of its own, so that the chest counts as a RewardGameAction, where Show would make a
    /// RunTaskGameAction.
    /// </summary>
    private sealed class StuckChestGameAction(int priority, Func<Task> give) : RewardGameAction(priority, give);
}

[RootInstaller]
public sealed class ReturningInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<DailyLoginState>().AsInterfaces().Single();
        container.Bind<DeeplinkService>().AsInterfaces().Single();
        // Bound by its class alone, which is how the constructor of ReturningActions asks for it.
        container.Bind<WelcomeBackService>().Single();
        // Bound both ways: DailyRewardPopUp and ReturningActions ask for the class itself, while
        // the update at each start belongs to its interface ILocalDataUpdate.
        container.Bind<DailyRewardService>().AsInterfaces().AsSelf().Single();
        container.Bind<CommunityService>().AsInterfaces().AsSelf().Single();
        container.Bind<ReviewService>().Single();
        container.Bind<ReturningActions>().AsInterfaces().Single();
    }
}
