/*
 * Keeps one booster's stock, unlock flag and free use, and derives from them the state that its
 * button shows. Stock, claimed present and free time live in the saved record; the unlock flag,
 * the tutorial flag and the level's free use are only held in memory. Changes to the stock end in
 * Save, which stores the model and calls UpdateData to recompute the view data. CanUse and Use
 * then decide by that state and by the free use that is left.
 */
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Modules.Booster.Scripts;
using Modules.BoosterInventory.Runtime;
using Modules.BoosterInventory.Runtime.Signals;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Core;
using Nelvora.Engine.Storage;
using Nelvora.Game.GameLoop;
using Quillfen.Nelvora.Common.Common;

namespace Nelvora.Game.Boosters;

/// <summary>What a booster's button shows.</summary>
public enum BoosterStateKind { None, Locked, Amount, TimeLimited, FreeForTutorial, WithPrice }

/// <summary>The data that views display.</summary>
public sealed class BoosterViewData
{
    public BindableProperty<TimeSpan> TimeLeft { get; } = new();
    public BindableProperty<BoosterStateKind> State { get; } = new();
    public BindableProperty<int> Amount { get; } = new();
}

/// <summary>One booster of the player: whether it is unlocked, how many there are, and whether one can be used.</summary>
public sealed partial class BoosterInventoryHandler(
    BoosterType type, ISaveLoadData<BoosterModel> store, IConfigDefaultsService defaults, IPlayerProgress progress, IGameStateManager gameState,
    ITimeProvider time, ILogger logger)
{
    /// <summary>
    /// The start of the booster's configuration keys: TimeFreeze gives booster_timefreeze, and its
    /// unlock level is read from booster_timefreeze_unlock_level.
    /// </summary>
    private readonly string _key = $"booster_{type.ToString().ToLowerInvariant()}";
    private bool _isInTriggeredTutorial;

    public BoosterType BoosterType => type;
    public BoosterViewData BoosterViewData { get; } = new();
    public BoosterStateKind State => BoosterViewData.State.Value;
    public bool IsBoosterUnlocked { get; private set; }

    /// <summary>Read each time, since loading replaces the model.</summary>
    private GenericBoosterInventoryData Record => store.Load().InventoryData[type];
    /// <summary>
    /// When off, AttemptUnlockBooster unlocks at any level, and there is no present and no free
    /// tutorial state.
    /// </summary>
    private bool HasUnlockLevels => defaults.GetToggle("booster_improvements_on");
    private int CurrentLevel => progress.GetProgress + 1;

    public int GetBoosterUnlockLevel() => defaults.GetClientDefault(_key + "_unlock_level", 0);
    public bool IsUnlockLevel() => GetBoosterUnlockLevel() == CurrentLevel && gameState.GameState == GameState.NORMALSEQUENCE;
    /// <summary>
    /// With unlock level 5, a progress of 4 means level 5, which isn't past it; a progress of 5 is.
    /// Without a configured level, the default of 0 counts as passed from progress 0 on.
    /// </summary>
    public bool IsPassedTutorialLevel() => GetBoosterUnlockLevel() < CurrentLevel;

    public bool IsTutorialLevel() => defaults.GetToggle("triggered_booster_ftue")
        ? GetBoosterUnlockLevel() <= CurrentLevel && gameState.GameState == GameState.NORMALSEQUENCE
        : IsUnlockLevel();

    public void Add(int amount)
    {
        Record.Add(amount);
        Save();
    }

    public void Set(int value)
    {
        Record.Set(value);
        Save();
    }

    /// <summary>True if the player can use the booster without paying.</summary>
    public bool CanUse()
    {
        switch (State)
        {
            case BoosterStateKind.Locked:
                return false;
            case BoosterStateKind.Amount:
                return Record.Amount > 0;
            // When the free time ends during a level, a booster without stock changes to WithPrice
            // but keeps its free use, so both kinds ask for that.
            case BoosterStateKind.TimeLimited or BoosterStateKind.WithPrice:
                return CanUseTimed();
            case BoosterStateKind.FreeForTutorial:
                return true;
            case BoosterStateKind.None:
                logger.Error("Booster Kind is never expected to be None.");
                return false;
            default:
                logger.Error($"Unhandled booster kind: {State}");
                return false;
        }
    }

    /// <summary>True if buying is the only way to get one.</summary>
    public bool CanPurchaseBooster() => State == BoosterStateKind.WithPrice && !CanUseTimed();

    /// <summary>Spends one, unless it is free.</summary>
    public void Use()
    {
        // The free use goes first, even if there is stock: with 3 owned and one free use, the
        // first call leaves 3 and the second leaves 2.
        if (CanUseTimed())
            UseTimed();
        else if (State == BoosterStateKind.FreeForTutorial)
            SignalBus.Get<BoosterTutorialFreeUsedSignal>().Invoke(type);
        else if (State == BoosterStateKind.Amount)
            UseOwn();
        Save();
    }

    /// <summary>
    /// The state only follows at the next UpdateData, so a caller that needs it at once must
    /// refresh it.
    /// </summary>
    public void Unlock() => IsBoosterUnlocked = true;
    public void Lock() => IsBoosterUnlocked = false;

    public void AttemptUnlockBooster()
    {
        // In the unlock level itself nothing happens here, so the state stays Locked until Unlock
        // is called. A booster that is already unlocked isn't locked again.
        if (HasUnlockLevels && !IsPassedTutorialLevel())
            return;
        Unlock();
    }

    /// <summary>Free for as long as the player is being shown what it does.</summary>
    public void EnableToggleTriggeredTutorialFreeState(bool isEnabled)
    {
        _isInTriggeredTutorial = isEnabled;
        UpdateData();
    }

    /// <summary>Runs once, in the level that unlocks the booster.</summary>
    public void GiveBoosterInitialInventoryIfPlayerEligible()
    {
        if (!HasUnlockLevels || GetBoosterUnlockLevel() != CurrentLevel || Record.HasPlayerClaimInitialInventory)
            return;
        // Set before Add, whose Save then stores the mark and the amount together. A configured
        // amount of 0 uses up the present as well.
        Record.HasPlayerClaimInitialInventory = true;
        Add(defaults.GetClientDefault(_key + "_initial_inventory", 0));
    }

    /// <summary>A player who is past that level already gets nothing.</summary>
    public void UpdateInitialInventoryClaimedState()
    {
        if (!HasUnlockLevels || progress.GetProgress < GetBoosterUnlockLevel() || Record.HasPlayerClaimInitialInventory)
            return;
        Record.HasPlayerClaimInitialInventory = true;
        Save();
    }

    public void UpdateData()
    {
        // Must come first, as it may correct the activation date from which TimeLeft is computed.
        UpdateTimeLimited();
        BoosterViewData.TimeLeft.Value = TimeLeft;
        BoosterViewData.Amount.Value = Record.Amount;
        // The first match wins. Outside a tutorial, with the free use spent, 10 minutes left and 2
        // in stock, the state is Amount although the time is still running.
        var state =
            !IsBoosterUnlocked ? BoosterStateKind.Locked
            : HasUnlockLevels && (IsUnlockLevel() || _isInTriggeredTutorial) ? BoosterStateKind.FreeForTutorial
            : ShouldStateBeTimeLimited() ? BoosterStateKind.TimeLimited
            : Record.Amount > 0 ? BoosterStateKind.Amount
            : BoosterStateKind.WithPrice;
        if (state != State)
            BoosterViewData.State.Value = state;
    }

    private void UseOwn()
    {
        if (Record.Amount < 1)
            logger.Error("A booster is used when the amount is 0!");
        // Listeners are called before the amount goes down, so they still see the old one.
        SignalBus.Get<BoosterSpentSignal>().Invoke(new(this));
        Record.Use();
        SpentInLevel.Note(type);
    }

    private void Save()
    {
        PlayerPrefs.Current.IfUndone(UpdateData);
        // Record changes the loaded model in place, so Load must return that same model here.
        // UpdateData comes last to show the result, and must not call Save, which would call it
        // again without end.
        store.Save(store.Load());
        UpdateData();
    }
}
