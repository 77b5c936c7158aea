using Data.DataBaseNS;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Engine.Storage;
using Nelvora.Game.HoleGame.Boosters;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.Levels;

namespace Modules.SuperBooster;

public enum SuperBoosterStateKind { FeatureNotActiveState, LockedState, AccumulatingState, ActiveState }

/// <summary>
/// Becomes available at a certain level, is charged by won levels, and then works in every level until the player loses one. A loss never
/// takes away wins that are still charging it.
/// </summary>
public sealed class SuperBoosterHandler(string name, ISaveLoadData<SuperBoosterModel> store, IPlayerProgress progress) : ISuperBoosterHandler
{
    private SuperBoosterSpeederConfigData _config = new();

    public SuperBoosterStateKind State { get; private set; } = SuperBoosterStateKind.FeatureNotActiveState;

    /// <summary>Made when it is first asked for.</summary>
    public SuperBooster Record
    {
        get
        {
            var known = store.Load().SuperBoosterByName ??= [];
            return known.TryGetValue(name, out var record) ? record : known[name] = new SuperBooster();
        }
    }

    /// <summary>One more than the configured level, because the booster comes with the win of that level.</summary>
    public int GetUnlockLevel() => _config.UnlockLevel + 1;
    public bool IsActiveState() => State == SuperBoosterStateKind.ActiveState;
    public int GetLevelToActivate() => Record.LevelsToActivate;
    public bool ShouldShowLockedState() => progress.GetProgress >= _config.UnlockLevelState;
    public bool CanActivateSuperBooster() => Record.LevelWinStreak == Record.LevelsToActivate;
    public bool IsSuperBoosterUnlockedLevelReached() => progress.GetProgress + 1 == GetUnlockLevel();

    public SuperBoosterAccumulationData GetAccumulationData() =>
        new(Math.Min(Record.LevelWinStreak, Record.LevelsToActivate), Record.LevelWinStreak, Record.LevelsToActivate);

    public bool GetTutorialState(string tutorialId) => Record.TutorialStates?.GetValueOrDefault(tutorialId) == true;

    public void SetTutorialState(string tutorialId, bool state)
    {
        (Record.TutorialStates ??= [])[tutorialId] = state;
        Save();
    }

    /// <param name="config">Nothing where the game doesn't have this booster.</param>
    /// <param name="isOn">Without it, the record still follows the configuration, but nothing charges or uses the booster.</param>
    /// <param name="hasLeftLevel">The present level was begun, and neither won nor kept: that counts as lost.</param>
    public void Initialize(SuperBoosterSpeederConfigData? config, bool isOn, bool hasLeftLevel)
    {
        State = SuperBoosterStateKind.FeatureNotActiveState;
        if (config == null)
            return;
        _config = config;
        Refresh(Record);
        if (!isOn)
            return;
        State = !Record.Unlocked
            ? SuperBoosterStateKind.LockedState : Record.IsActivated ? SuperBoosterStateKind.ActiveState : SuperBoosterStateKind.AccumulatingState;
        if (State == SuperBoosterStateKind.LockedState)
            Unlock();
        else if (IsActiveState() && hasLeftLevel)
            OnLevelResult(LevelResultKind.Lose);
    }

    public void OnLevelResult(LevelResultKind result)
    {
        switch (State)
        {
            case SuperBoosterStateKind.LockedState:
                Unlock();
                break;
            case SuperBoosterStateKind.AccumulatingState:
                Record.LevelWinStreak = GetAccumulationValue(result);
                Activate();
                Save();
                break;
            case SuperBoosterStateKind.ActiveState:
                Record.LevelWinStreak = GetAccumulationValue(result);
                if (Record.LevelWinStreak == 0)
                    Deactivate();
                Save();
                break;
            case SuperBoosterStateKind.FeatureNotActiveState:
                break;
        }
    }

    public void Save() => store.Save(store.Load());

    /// <summary>The configuration may ask for more wins than before, or for fewer.</summary>
    private void Refresh(SuperBooster record)
    {
        record.LevelsToActivate = _config.WinsRequired;
        // A player who starts the game at or beyond the unlock level has it at once. A player who reaches that level while
        // playing gets it for the win, with a popup.
        record.Unlocked = progress.GetProgress + 1 >= _config.UnlockLevel;
        if (record.IsActivated)
            record.LevelWinStreak = _config.WinsRequired;
        record.IsActivated |= record.LevelWinStreak >= record.LevelsToActivate;
        record.IsLockedStateShown &= progress.GetProgress + 1 >= _config.UnlockLevelState;
        Save();
    }

    private void Unlock()
    {
        if (ShouldShowLockedState() && !Record.IsLockedStateShown)
        {
            SignalBus.Get<SuperBoosterShowLockedStateSignal>().Invoke(GetUnlockLevel());
            Record.IsLockedStateShown = true;
            Save();
        }
        if (progress.GetProgress + 1 < GetUnlockLevel())
            return;
        Record.Unlocked = true;
        Record.LevelsToActivate = _config.WinsRequired;
        Record.LevelWinStreak = Math.Max(Record.LevelWinStreak, 1);
        State = SuperBoosterStateKind.AccumulatingState;
        Activate();
        Save();
        SignalBus.Get<SuperBoosterUnlockedSignal>().Invoke(new(GetUnlockLevel(), name));
    }

    private void Activate()
    {
        if (Record.LevelWinStreak < Record.LevelsToActivate)
            return;
        State = SuperBoosterStateKind.ActiveState;
        Record.IsActivated = true;
        Record.EntryAnimationPlayed = false;
        PlayerPrefs.Current.Set(SuperBoosterConsts.CanFeatureActivePopupShowKey, 1);
        SignalBus.Get<SuperBoosterEnabledSignal>().Invoke(new(IsEnabled: true, name));
    }

    private void Deactivate()
    {
        State = SuperBoosterStateKind.AccumulatingState;
        Record.IsActivated = false;
        Record.LevelsToActivate = _config.WinsRequired;
        PlayerPrefs.Current.Set(SuperBoosterConsts.CanFeatureActivePopupShowKey, 0);
        SignalBus.Get<SuperBoosterEnabledSignal>().Invoke(new(IsEnabled: false, name));
    }

    private int GetAccumulationValue(LevelResultKind result) => result switch
    {
        LevelResultKind.Win => Record.LevelWinStreak + 1,
        LevelResultKind.Lose when IsActiveState() => 0,
        LevelResultKind.Lose or LevelResultKind.None or LevelResultKind.Revive => Record.LevelWinStreak,
    };
}
