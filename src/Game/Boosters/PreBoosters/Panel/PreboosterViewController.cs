/*
 * Connects one pre-booster's inventory data with its button and spends it when a level begins.
 * OnActivate shows the current values and follows their changes until UnregisterEvents; clicks go
 * the other way, from the view through OnButtonClicked back to the view with fresh data. The
 * view's selection event sets a flag here, which OnPreLevelInitialize reads and clears before it
 * uses the pre-booster. Construct must have supplied the services before any of this runs.
 */
using Core.Event;
using Data;
using FeatureToggles.Runtime;
using Modules.Gift.Scripts;
using Nelvora.Core;
using Nelvora.Game.Boosters;
using Nelvora.Game.GameLoop;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Configuration;

namespace Modules.Prebooster;

/// <summary>One pre-booster before a level: chosen or not, and spent when the level begins.</summary>
public sealed class PreboosterViewController : Component
{
    private readonly PreBoosterKind _preBoosterKind;
    private readonly Listeners _signals = new();
    private bool _isSelectedForUsingFromAmount;
    private IPreboosterInventoryService _inventory = null!;
    private IPreBoosterProviderContainer _provider = null!;
    private IReadOnlyConfigurationResolver _configuration = null!;
    private IConfigDefaultsService _configDefaults = null!;

    public PreboosterViewController(PreBoosterKind kind)
    {
        _preBoosterKind = kind;
        View = new PreboosterView(kind, OnButtonClicked);
        View.SceneObject.With(this);
    }

    public PreboosterView View { get; }

    /// <summary>
    /// Looked up at each access, and null if the inventory has no handler for this kind; the
    /// callers then do nothing.
    /// </summary>
    private PreboosterInventoryHandler? Handler => _inventory.GetPreboosterInventoryHandler(_preBoosterKind);

    [Inject]
    public void Construct(
        IPreboosterInventoryService inventory, IPreBoosterProviderContainer provider,
        IReadOnlyConfigurationResolver configuration, IConfigDefaultsService configDefaults) =>
        (_inventory, _provider, _configuration, _configDefaults) = (inventory, provider, configuration, configDefaults);

    public void OnActivate()
    {
        if (Handler is not { ViewData: var data })
            return;
        // Makes a second activation harmless: without it, each change would be handled twice.
        UnregisterEvents();
        UpdateState(data.CurrentState.Value);
        UpdateAmount(data.Amount.Value);
        data.Amount.ValueChanged += UpdateAmount;
        data.CurrentState.ValueChanged += UpdateState;
        View.BindTimer(data.TimeLeft);
        // Must come before View.OnActivate, whose first step clears the choice through this event
        // and so resets the flag here as well.
        View.OnSelectionChangedForUsingFromAmount += Select;
        var key = _inventory.GetUnlockLevelKey(_preBoosterKind);
        // Strength() is null without a configuration entry, which leaves the text alone, but 0 if
        // the entry lacks the value.
        View.OnActivate(_configDefaults.GetClientDefault(key, PreboosterConfig.GetDefaultUnlockLevelByKey(key)), Strength());
    }

    /// <summary>
    /// Detaches from the data that Handler returns now, so this has to be the same object as in
    /// OnActivate. Removing a handler that isn't attached has no effect.
    /// </summary>
    public void UnregisterEvents()
    {
        if (Handler is not { ViewData: var data })
            return;
        data.Amount.ValueChanged -= UpdateAmount;
        data.CurrentState.ValueChanged -= UpdateState;
        View.UnbindTimer();
        View.OnSelectionChangedForUsingFromAmount -= Select;
    }

    public void OnButtonClicked()
    {
        // CanUse() is asked at the moment of the click, so the view doesn't act on an old answer.
        if (Handler is { ViewData.CurrentState.Value: { } state } handler)
            View.OnButtonInteraction(new PreboosterViewData(state.StateName, handler.CanUse()));
    }

    /// <summary>
    /// These two last as long as the component, unlike the data subscriptions, which begin with
    /// OnActivate.
    /// </summary>
    protected override void OnWake()
    {
        EventManager.PreLevelInitializeEvent += OnPreLevelInitialize;
        _signals.Listen<BoosterBoughtSignal>(OnBought);
    }

    protected override void OnDestroy()
    {
        EventManager.PreLevelInitializeEvent -= OnPreLevelInitialize;
        _signals.End();
        UnregisterEvents();
    }

    private void OnBought(GiftData gift)
    {
        // The number in gift.type is read as a pre-booster only after the gift type shows that it
        // is one. A button that isn't visible plays nothing and so isn't chosen either.
        if (gift.giftType is GiftType.NewPrebooster or GiftType.NewLimitedPrebooster
            && (PreBoosterKind)gift.type == _preBoosterKind
            && SceneObject.ActiveInHierarchy)
            View.PlayCollectAnimationAsync().Forget();
    }

    private void Select(bool isSelected) => _isSelectedForUsingFromAmount = isSelected;

    private void UpdateState(PreboosterState? state)
    {
        if (state == null)
            return;
        View.UpdateState(new PreboosterViewData(state.StateName, state.CanUse()));
        // Reports the selection but leaves the flag alone; at the level's start,
        // IsAutomaticActivation() decides for states that need no choice.
        if (state is TimeLimitedState)
            SignalBus.Get<PreboosterSelectedSignal>().Invoke(_preBoosterKind, true);
    }

    private void UpdateAmount(int amount)
    {
        View.UpdateAmount(amount);
        // The amount can change while the state object stays the same, and this repeats the
        // question whether it can be used, which picks between the number and the plus.
        UpdateState(Handler?.ViewData.CurrentState.Value);
    }

    /// <summary>The strength from the configuration; null if there is none.</summary>
    private int? Strength() =>
        _configuration.AdminConfiguration?.PreBoostersConfig?.GetValueOrDefault(_preBoosterKind) is not { } config ? null
        : config.Metadata?.GetValueOrDefault(PreBoosterMapper.ToConfigFieldName(_preBoosterKind))?.ToObject<int>() ?? 0;

    /// <summary>The choice is only valid for this level: the next one may be a bonus level, for which nothing can be chosen.</summary>
    private void OnPreLevelInitialize(LevelEntranceDetails details)
    {
        // Copied and cleared before the first return, so the choice is gone whatever kind of level
        // follows.
        var isChosen = _isSelectedForUsingFromAmount;
        _isSelectedForUsingFromAmount = false;
        if (details.gameState != GameState.NORMALSEQUENCE || Handler is not { ViewData.CurrentState.Value: { } state } handler)
            return;
        // Reads as: neither chosen nor automatic, or not usable. An automatic state goes on
        // without a choice, but still has to pass CanUse().
        if (!isChosen && !state.IsAutomaticActivation() || !handler.CanUse())
            return;
        // Use during free time isn't reported as spent from the inventory.
        if (state is not TimeLimitedState)
            SignalBus.Get<PreboosterSpentFromTheInventorySignal>().Invoke(new($"{_preBoosterKind}", 0));
        _provider.Add(_preBoosterKind, PreBoosterSource.Inventory);
        // Comes last, after the checks and the signal have worked with the state from before the
        // use.
        handler.Use();
    }
}
