using Data;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Core.Flows;
using Nelvora.Engine.Storage;
using Quillfen.Nelvora.Login;

namespace Modules.Prebooster;

/// <summary>How a level ended for what was taken into it. All others hear the namesake of ILevelResultService, which has other numbers.</summary>
public enum LevelResultKind { None = 0, Lose = 1, Win = 2, Cancel = 3 }

/// <summary>Defines what the player can do with a pre-booster now. The state isn't stored; each start determines it again.</summary>
public abstract class PreboosterState(PreboosterInventoryParams parameters, PreboosterInventoryViewData viewData) : State
{
    private ISaveLoadData<PreboosterModel> _saveLoadData = null!;
    private IUserInfo _user = null!;

    protected PreboosterInventoryParams Parameters => parameters;
    protected PreboosterInventoryViewData ViewData => viewData;

    /// <summary>Looked up each time: the whole model may have been replaced.</summary>
    protected PreboosterInventoryData Data => parameters.InventoryDataGetter();
    protected IConfigDefaultsService ConfigDefaults { get; private set; } = null!;
    protected IPlayerProgress PlayerProgress { get; private set; } = null!;

    /// <summary>
    /// Whether the player has had it free of charge in the level that introduces it. It is stored separately for each player of this device.
    /// </summary>
    protected bool WasFree
    {
        get => PlayerPrefs.Current.GetInt(FreeKey) != 0;
        set
        {
            PlayerPrefs.Current.Set(FreeKey, value ? 1 : 0);
            PlayerPrefs.Current.Flush();
        }
    }

    /// <summary>The level that is about to be played, from 1.</summary>
    protected int NextLevel => PlayerProgress.GetProgress + 1;
    protected int UnlockLevel =>
        ConfigDefaults.GetClientDefault(parameters.UnlockLevelKey, PreboosterConfig.GetDefaultUnlockLevelByKey(parameters.UnlockLevelKey));

    private string FreeKey => $"free_consumed_{parameters.TutorialId}_{_user.UserId}";

    [Inject]
    public void Inject(
        ISaveLoadData<PreboosterModel> saveLoadData, IConfigDefaultsService configDefaults,
        IPlayerProgress playerProgress, IUserInfo user) =>
        (_saveLoadData, ConfigDefaults, PlayerProgress, _user) = (saveLoadData, configDefaults, playerProgress, user);

    public override void OnEnter(State? previousState) => viewData.CurrentState.Value = this;

    /// <summary>The time begins when the player can use the booster, not before.</summary>
    public virtual void AddTimeLimited(TimeSpan duration)
    {
        // Time that has begun is over here. Its record was only kept in case the clock was ahead.
        if (!Data.IsWaiting)
            (Data.TimeLimitedActivationDateMs, Data.TimeLimitedDuration) = (PreboosterInventoryData.NotBegun, TimeSpan.Zero);
        Data.TimeLimitedDuration = Purse.Add(Data.TimeLimitedDuration, duration);
        Save();
    }

    public virtual void AddAmount(int amount)
    {
        Data.Add(amount);
        ShowAmountAndSave();
    }

    public virtual bool CanUse() => false;

    public virtual void SetAmount(int value)
    {
        Data.Set(value);
        ShowAmountAndSave();
    }

    public virtual bool IsAutomaticActivation() => false;
    public abstract string StateName { get; }
    public virtual void Use() { }
    public virtual void OnLevelResult(LevelResultKind result) { }

    /// <summary>
    /// Called when the game ends in this state. Remove all listeners from static events here, since those events live longer than the game.
    /// </summary>
    public virtual void StopListening() { }

    public void Reinitialize() => StateMachine!.ChangeStateTo<InitializationState>();

    protected void Save() => _saveLoadData.Save(_saveLoadData.Load());

    protected void ShowAmountAndSave()
    {
        viewData.Amount.Value = Data.Amount;
        Save();
    }

    /// <summary>A present for everybody who gets as far as the pre-booster.</summary>
    protected void ClaimInitialInventory()
    {
        Data.Add(ConfigDefaults.GetClientDefault(parameters.InitialInventoryKey, 0));
        Data.IsInitialInventoryClaimed = true;
        ShowAmountAndSave();
    }
}
