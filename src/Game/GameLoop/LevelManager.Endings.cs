/*
 * Takes a level through loss, cancellation and revival. Each path signals a pause or continuation,
 * updates the state and the play screen or history, and then raises the matching EventManager
 * event, so its subscribers see the new state. A loss leads to AskWhetherToGiveUp, after which
 * LevelRevive puts the level back to InLevel or LevelCancel ends it.
 */
using Core.Event;
using Core.Signal;
using Data.DataBaseNS;
using Quillfen.Nelvora.LevelContinuePause.Runtime;

namespace Nelvora.Game.GameLoop;

/// <summary>Losing, giving up and playing on.</summary>
public abstract partial class LevelManager
{
    /// <summary>Only a running level can be lost or won. Later calls are ignored.</summary>
    public virtual void LevelFail(LevelLostEventParams lost)
    {
        if (levelState != LevelState.InLevel)
            return;
        SignalBus.Get<LevelPauseSignal>().Invoke();
        LevelController.LevelFail(lost);
        OnLevelFailed(lost);
        // Set only after OnLevelFailed, so a revive from within AskWhetherToGiveUp would be
        // overwritten here; the answer has to come later.
        levelState = LevelState.LevelFailed;
        EventManager.InvokeLevelFailEvent(lost);
    }

    protected virtual void OnLevelFailed(LevelLostEventParams lost)
    {
        _failReason = lost.failReason;
        // Needs the new _failReason, which BombWentOff reads. The |= keeps an earlier explosion:
        // after a bomb, a revive and then TIMESISUP, BombWentOff is false but this stays true.
        BombExplosionOccured |= BombWentOff;
        playScreen?.LevelFail(lost);
        AskWhetherToGiveUp(lost);
    }

    public virtual void LevelCancel(LevelCancelParams cancelled)
    {
        // Checked before the state is overwritten: giving up a running level counts as QUIT, while
        // a level already lost to BOMB keeps that reason.
        if (levelState == LevelState.InLevel)
            _failReason = FailReason.QUIT;
        SignalBus.Get<LevelPauseSignal>().Invoke();
        levelState = LevelState.LevelCancelled;
        // Without this the newest history entry would stay at InLevel, which WasLeft takes for a
        // game that ended during the level.
        LevelHistoryData.SetLevelStateOfLastLevelHistory(LevelState.LevelCancelled);
        OnLevelCancelled(cancelled);
        EventManager.InvokeLevelCancelledEvent(cancelled);
        SignalBus.Get<LevelAttemptOverSignal>().Invoke();
    }

    protected virtual void OnLevelCancelled(LevelCancelParams cancelled) { }

    public abstract void LevelWin(LevelWinParams won);

    public virtual void LevelRevive(LevelReviveParams revived)
    {
        SignalBus.Get<LevelContinueSignal>().Invoke();
        LevelController.LevelRevive(revived);
        OnReviveLevel(revived.FailReason);
        EventManager.InvokeLevelReviveEvent(revived);
    }

    protected virtual void OnReviveLevel(FailReason failReason)
    {
        // Back to InLevel before the signal goes out; this also lets LevelFail accept another
        // loss.
        levelState = LevelState.InLevel;
        SignalBus.Get<LevelReviveSignal>().Invoke();
        if (Screens is { } screens && screens.IsScreenActive(PlayOnScreen))
            screens.CloseScreen(PlayOnScreen);
        playScreen?.LevelRevive(failReason);
    }

    /// <summary>The board is seen a little longer, but nothing can be spent or given up any more.</summary>
    public virtual void BeforeLevelWon() => Screens?.BlocksRaycasts("PlayScreen");
    public virtual void OnUndo() { }
    public virtual void LevelCompleted() => LevelController.LevelCompleted();

    /// <summary>A lost level can go on, for a price.</summary>
    protected abstract void AskWhetherToGiveUp(LevelLostEventParams lost);
}
