/*
 * Lets a scene singleton follow level after level by overriding only the callbacks it needs.
 * OnWake subscribes them to the static events of EventManager and keeps the object through scene
 * loads, and OnDestroy unsubscribes them. The callbacks are virtual, so the subscriptions made
 * here reach the overrides of a derived class.
 */
using Core.Event;
using Nelvora.Core;

namespace Nelvora.Game.GameLoop;

public interface ILevelEventBind
{
    void ClearEvents();
    void AssignEvents();
}

/// <summary>A manager that reacts to the events of every level, whichever level manager runs it.</summary>
public abstract class LevelEventDependent<T> : SceneSingleton<T>, ILevelEventBind, ILevelStateResponse where T : LevelEventDependent<T>
{
    /// <summary>
    /// Not to be called twice without ClearEvents between, or each callback would run twice per
    /// event.
    /// </summary>
    public void AssignEvents()
    {
        EventManager.LevelInitializeEvent += LevelInitialize;
        EventManager.LevelRestartEvent += LevelRestart;
        EventManager.LevelStartEvent += LevelStart;
        EventManager.LevelFailEvent += LevelFail;
        EventManager.LevelCancelledEvent += LevelCancel;
        EventManager.LevelReviveEvent += LevelRevive;
        EventManager.LevelWinEvent += LevelWin;
    }

    /// <summary>
    /// Must mirror AssignEvents line by line. An override has to call the base, since the static
    /// events would otherwise keep the destroyed object alive and go on calling it.
    /// </summary>
    public virtual void ClearEvents()
    {
        EventManager.LevelInitializeEvent -= LevelInitialize;
        EventManager.LevelRestartEvent -= LevelRestart;
        EventManager.LevelStartEvent -= LevelStart;
        EventManager.LevelFailEvent -= LevelFail;
        EventManager.LevelCancelledEvent -= LevelCancel;
        EventManager.LevelReviveEvent -= LevelRevive;
        EventManager.LevelWinEvent -= LevelWin;
    }

    public virtual void LevelRestart(LevelEntranceDetails levelEntranceDetails) { }
    public virtual void LevelInitialize(LevelEntranceDetails levelEntranceDetails) { }
    public virtual void LevelStart(LevelEntranceDetails levelEntranceDetails) { }
    public virtual void LevelFail(LevelLostEventParams levelLostEventParams) { }
    public virtual void LevelCancel(LevelCancelParams levelCancelParams) { }
    public virtual void LevelRevive(LevelReviveParams levelReviveParams) { }
    public virtual void LevelWin(LevelWinParams levelWinParams) { }
    public virtual void LevelCompleted() { }

    /// <summary>
    /// A derived class that overrides this without calling the base receives no level events.
    /// </summary>
    protected override void OnWake()
    {
        AssignEvents();
        SceneObject.SurvivesLoads = true;
    }

    protected override void OnDestroy() => ClearEvents();
}
