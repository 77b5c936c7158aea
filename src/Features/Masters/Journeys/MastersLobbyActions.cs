/*
 * Connects wins with what the lobby shows. A win that earns a gem stores it in
 * CollectableRewardPopUpData and queues its gifts. On the return to the lobby, GetActions finds
 * the stored gem and offers an action that empties the store and opens the popup.
 * MastersIntroductions offers the introduction in the same way, and both use UntilDone to turn a
 * closing callback into a task that the action can await.
 */
using Core.Signal;
using Levels;
using Modules.Gift.Scripts;
using Modules.NelvoMaster.Scripts.Data;
using Nelvora.Core;
using Nelvora.Features.Masters.Reports;
using Nelvora.Features.Masters.Screens;
using Nelvora.Game.GameLoop.Environment;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.Common;

namespace Nelvora.Features.Masters.Journeys;

/// <summary>Follows the journeys from win to win, and shows their gems in the lobby.</summary>
public sealed class MastersLobbyActions(NelvoMasterService journeys, MastersReporter reports) : GameService, ILobbyActionSource
{
    /// <summary>
    /// Lower than the 15 of MastersIntroductions, so a gem just won is shown before the
    /// introduction.
    /// </summary>
    public int OrderAt(RequestFrom requestFrom) => -20;

    public override Task InitializeAsync()
    {
        Listen<PreLevelWinSignal>(OnWin);
        Listen<ProgressIncreasedSignal>(OnProgress);
        Listen<EnterEGTSignal>(OnEntered);
        return Task.CompletedTask;
    }

    public IEnumerable<IAction> GetActions(RequestFrom requestFrom, int priority) =>
        requestFrom == RequestFrom.ReturnToLobby && journeys.CollectableRewardPopUpData.ShouldShow()
            ? [new GemClaimGameAction(priority, ShowGem)]
            : [];

    /// <summary>Called while the win is being saved, so that its gem is saved with it.</summary>
    private void OnWin(int level, int nextLevel, LevelDifficulty difficulty)
    {
        if (!journeys.ShouldGiveGemReward(out var gem))
            return;
        journeys.CollectableRewardPopUpData.collectableProgressData = gem!;
        // A gem without a chest or gifts queues nothing, but it is already stored, so its popup
        // still comes.
        foreach (var gift in gem!.chestInfo?.giftList ?? [])
            GiftManager.QueueGiftData(
                gift, InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.GemReward, isWithCachedDefaults: false));
    }

    private void OnProgress() => journeys.TryAddNewBlockToPreviousAndCurrentBlocks();

    private void OnEntered()
    {
        NelvoMasterGeneralStats.OnPlayerEnteredNelvoMaster();
        SignalBus.Get<NelvoMasterEnterAnimationStartSignal>().Invoke();
    }

    private Task ShowGem()
    {
        // Checked again because the action runs later than GetActions, and the gem may have been
        // shown by then.
        if (!journeys.CollectableRewardPopUpData.ShouldShow())
            return Task.CompletedTask;
        // Must be read before the store is emptied. Emptying it before the popup opens keeps a
        // second action from showing the same gem.
        var gem = journeys.CollectableRewardPopUpData.collectableProgressData;
        journeys.CollectableRewardPopUpData.SetCollectableToEmpty();
        var shown = UntilDone(done => UIContainer.Instance!.screenManager!.OpenScreen(
            NelvoMasterCollectableRewardPopUp.ScreenName, new NelvoMasterCollectableRewardPopUpArguments(gem, gem.chestInfo, done)));
        // Sent once the popup has been asked to open, without waiting for the player to close it.
        reports.SendGemCompletedStat();
        return shown;
    }

    /// <summary>
    /// Completes when the callback is called. If the given method never calls it, the task never
    /// ends, and whatever awaits it waits forever.
    /// </summary>
    internal static Task UntilDone(Action<Action> show)
    {
        var closed = new TaskCompletionSource();
        // TrySetResult ignores a second call, where SetResult would throw.
        show(() => closed.TrySetResult());
        return closed.Task;
    }
}

public sealed class GemClaimGameAction(int priority, Func<Task> show) : RunTaskGameAction(show, priority);

/// <summary>Tells of the journeys after everything else that a level or the start has brought.</summary>
public sealed class MastersIntroductions(ShowNelvoMasterIntroductionIfAvailableCommand introduction) : ILobbyActionSource
{
    public int OrderAt(RequestFrom requestFrom) => 15;

    public IEnumerable<IAction> GetActions(RequestFrom requestFrom, int priority)
    {
        // Every request other than a session start is treated as a return to the lobby.
        var moment = requestFrom == RequestFrom.SessionStart ? DisplayType.SessionStart : DisplayType.LobbyReturn;
        // Offered each time, since the command decides only when it runs whether there is
        // something to show. It must call done even if it shows nothing.
        return [new NelvoMasterIntroductionGameAction(() => MastersLobbyActions.UntilDone(done => introduction.Execute(moment, done)), priority)];
    }
}

/// <summary>Rarely has something to show, so the next level doesn't wait for it.</summary>
public sealed class NelvoMasterIntroductionGameAction(Func<Task> show, int priority) : RunTaskGameAction(show, priority)
{
    public override bool ShouldBlockFlow => false;
}
