/*
 * Keeps the player's win streak by passing each call on to one inner streak, chosen in
 * UpdateLocalData from the configured kind. Won levels raise the streak and may bring a prize,
 * while cancelled levels, or levels left by closing the game, reset it. The record is held equal
 * in the data of both kinds, so it survives a change of kind. The installer at the end binds this
 * service both as its interfaces and as its class, and whoever asks for IWinStreakService gets
 * this wrapper rather than the inner streak.
 */
using System.Diagnostics.CodeAnalysis;
using Core.Event;
using Core.NewInitializationFlow;
using Data.DataBaseNS;
using Levels;
using Modules.Gift.Scripts;
using Modules.NewLiveEvents.Scripts.LiveOpsFeatureFlag;
using Modules.Reward.Scripts.Animations.Service;
using Modules.UI.WinStreak.Scripts;
using Modules.UI.WinStreak.Scripts.CalendricWinStreak;
using Nelvora.Core;
using Nelvora.Core.Contracts;
using Nelvora.Features.WinStreaks.Presents;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Streaks;

namespace Nelvora.Features.WinStreaks.Streak;

/// <summary>The streak of the kind that the player's game is set to. The choice holds for the whole run.</summary>
public sealed class WinStreakService(
    Container container, WinStreakReporter reporter, ILevelRecoveryModeStateProvider recovery, ILobbyRewardAnimationService lobby, ITimeProvider time)
    : GameService, IWinStreakService, ILocalDataUpdate
{
    /// <summary>
    /// Never null: the disabled streak answers every call made before UpdateLocalData has run.
    /// </summary>
    private IWinStreakService _streak = new WinStreakDisabledService(time);

    public LocalDataPlace Place => LocalDataPlace.WinStreak;

    /// <summary>The reward for the last won level.</summary>
    public WinStreakQuestReward? LastReward { get; private set; }

    /// <summary>
    /// The events hold on to this service until DeinitializeAsync takes the same two handlers off
    /// again.
    /// </summary>
    public override Task InitializeAsync()
    {
        EventManager.LevelWinEvent += OnLevelWin;
        EventManager.LevelCancelledEvent += OnLevelCancelled;
        return Task.CompletedTask;
    }

    /// <summary>
    /// The inner streak is owned here, so it is disposed here if its kind needs that. The handlers
    /// go first, so no level result reaches a disposed streak.
    /// </summary>
    public override Task DeinitializeAsync()
    {
        EventManager.LevelWinEvent -= OnLevelWin;
        EventManager.LevelCancelledEvent -= OnLevelCancelled;
        (_streak as IDisposable)?.Dispose();
        return base.DeinitializeAsync();
    }

    /// <summary>
    /// The order matters. The record is shared before the new streak is created, so that it starts
    /// from the higher one. The old streak is disposed before it is replaced, or whatever it holds
    /// would stay in use. The check for a left level comes last, because a streak that is about to
    /// be reset may still set a record.
    /// </summary>
    public void UpdateLocalData()
    {
        ShareRecord();
        (_streak as IDisposable)?.Dispose();
        // Any value other than None and Calendric, even one unknown to this code, ends up with
        // OldWinStreakService.
        _streak = LiveOpsFeatureFlagConfigDataSaveLoad.Load().winStreakKind switch
        {
            WinStreakKind.None => new WinStreakDisabledService(time),
            WinStreakKind.Calendric => container.Create<CalendricWinStreakService>(),
            WinStreakKind.Default or _ => container.Create<OldWinStreakService>(),
        };
        BreakRecord();
        CheckIsLastLevelTracked();
    }

    public bool IsActive => _streak.IsActive;
    public bool IsActiveAfterOneLevel() => _streak.IsActiveAfterOneLevel();
    public bool ShouldShowLobbyButton() => _streak.ShouldShowLobbyButton();
    public void TryActivateForFirstLevelToShow() => _streak.TryActivateForFirstLevelToShow();
    public void IncreaseWinStreak() => _streak.IncreaseWinStreak();
    public void ResetWinStreak() => _streak.ResetWinStreak();
    public int GetCurrentWinStreakCount() => _streak.GetCurrentWinStreakCount();
    public int GetDirectWinStreakCount() => _streak.GetDirectWinStreakCount();
    public int GetCurrentWinStreak() => _streak.GetCurrentWinStreak();
    public bool TryGetRewardAtStreak(int count, [NotNullWhen(true)] out WinStreakQuestReward? reward) =>
        _streak.TryGetRewardAtStreak(count, out reward);
    public bool TryGetRemainingDurationAsSeconds(out int seconds) => _streak.TryGetRemainingDurationAsSeconds(out seconds);
    public bool ShouldShowNotification() => _streak.ShouldShowNotification();
    public void StopShowingNotificationIcon() => _streak.StopShowingNotificationIcon();
    public int GetMaxWinStreakRecord() => _streak.GetMaxWinStreakRecord();
    public bool IsMaxStreakEnabled() => _streak.IsMaxStreakEnabled();
    public int GetNextRewardedStep() => _streak.GetNextRewardedStep();
    public OnlineSpecialEvent CreateOnlineSpecialEventStat(string action, string creativeTheme) =>
        _streak.CreateOnlineSpecialEventStat(action, WinStreakReporter.Theme);

    /// <summary>Keeps one record for the player, whichever kind of streak the game was set to.</summary>
    private static void ShareRecord() => SetRecord(
        Math.Max(WinStreakData.Instance.model.maxWinStreakRecord, CalendricWinStreakData.Instance.model.maxWinStreakRecord));

    /// <summary>
    /// Both models are changed before either is saved, and the two saves run as one. With records
    /// of 7 and 12, ShareRecord passes 12 and both then hold 12.
    /// </summary>
    private static void SetRecord(int wins)
    {
        WinStreakData.Instance.model.maxWinStreakRecord = CalendricWinStreakData.Instance.model.maxWinStreakRecord = wins;
        BaseData.SaveTogether(static () =>
        {
            WinStreakData.SaveData();
            CalendricWinStreakData.SaveData();
        });
    }

    /// <summary>The stored streak may exceed the record.</summary>
    private void BreakRecord()
    {
        // The "is var" part always matches and only gives the count a name. A streak of 9 against
        // a record of 7 is stored and reported; a streak of 7 merely equals it and changes
        // nothing.
        if (GetDirectWinStreakCount() is var wins && wins <= GetMaxWinStreakRecord())
            return;
        SetRecord(wins);
        reporter.SendWinStreakRecordBrokenStat(wins);
    }

    /// <summary>A player who left a level by closing the game has lost the streak.</summary>
    private void CheckIsLastLevelTracked()
    {
        // With no history, or with a last level from another game state, the pattern fails and the
        // streak stays.
        if (LevelHistoryData.GetLastLevelHistory() is { gameState: GameState.NORMALSEQUENCE } last && last.WasLeft(recovery))
            ResetWinStreak();
    }

    /// <summary>Called while the win is being saved, so that the streak and its prize are saved together.</summary>
    private void OnLevelWin(LevelWinParams won)
    {
        // Cleared before any check, so that a win without a prize or in another game state doesn't
        // show the prize of an earlier one.
        LastReward = null;
        if (won.GameState != GameState.NORMALSEQUENCE)
            return;
        // Activation comes before the increase, so that a streak which begins with this level can
        // count it. Only then is it worth asking whether the streak is active.
        TryActivateForFirstLevelToShow();
        IncreaseWinStreak();
        if (!IsActive)
            return;
        var wins = GetDirectWinStreakCount();
        // The count already includes this win: after the third win in a row the prize for 3 is
        // looked up. The result can be ignored, since the reward is null whenever it is false.
        TryGetRewardAtStreak(wins, out var reward);
        // Sent before the check for a prize, because wins without one are reported as well.
        reporter.SendFortunePathLevelCompletedStat(GetMaxWinStreakRecord(), reward);
        if (reward == null)
            return;
        // Set before the claim, so that anything which reads it while the prize is handed out
        // finds the right one.
        LastReward = reward;
        var payload = InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.EveryWinStreak, isWithCachedDefaults: true);
        payload.AddExtraInfo("winStreakRank", wins);
        new LobbyRewardClaimAnimationService(lobby).ClaimReward(reward.giftData, payload);
    }

    /// <summary>
    /// A level that was cancelled without having been played costs nothing, and neither does one in
    /// another game state.
    /// </summary>
    private void OnLevelCancelled(LevelCancelParams cancelled)
    {
        if (cancelled is { GameState: GameState.NORMALSEQUENCE, WasPlayed: true })
            ResetWinStreak();
    }
}

/// <summary>
/// Binds the streak's services, each as a single instance. CalendricWinStreakService and
/// OldWinStreakService are not bound here, since WinStreakService creates the one it needs.
/// </summary>
[RootInstaller]
public sealed class WinStreaksInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<WinStreakDataSaveLoad>().Single();
        container.Bind<WinStreakConfigDataSaveLoad>().Single();
        container.Bind<CalendricWinStreakDataSaveLoad>().Single();
        container.Bind<CalendricWinStreakConfigDataSaveLoad>().Single();
        container.Bind<LevelWinStreakService>().AsInterfaces().Single();
        container.Bind<LevelWinStreakRewardsService>().AsInterfaces().Single();
        container.Bind<LevelWinStreakAnalyticsService>().AsInterfaces().Single();
        // Bound as itself too, because WinStreakService asks for the class and not for an
        // interface.
        container.Bind<WinStreakReporter>().AsInterfaces().AsSelf().Single();
        // WinStreakEventKeys needs the class, the reporter needs IWinStreakService, and both must
        // reach the same streak.
        container.Bind<WinStreakService>().AsInterfaces().AsSelf().Single();
        container.Bind<WinStreakState>().AsInterfaces().Single();
        container.Bind<WinStreakEventKeys>().AsInterfaces().Single();
    }
}
