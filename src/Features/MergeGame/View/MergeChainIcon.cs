/*
 * Shows the garden's energy in the lobby and decides which mark the icon carries. Initialize takes
 * the garden from the event's details and subscribes to the signals, and the energy and popup
 * handlers then lead through Tell to UpdateIndicatorState. Tell stores on the device whether the
 * player should be called to play, so the mark outlasts this object. A call to play wins over the
 * number of unclaimed prizes.
 */
using Modules.Reward.Scripts.DynamicCurrency.Signals;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Storage;
using Nelvora.Engine.Views;
using Nelvora.Game.LiveOps;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Presentation.Scenarios;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using Quillfen.Nelvora.TriggerResolver.Signals;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.MergeChainGame.Runtime;

/// <summary>The garden's way into the lobby: its energy, and a mark when there is enough of it to play, or when prizes wait.</summary>
public sealed class MergeChainIcon : MiniGameIcon
{
    public const string Address = "MergeChainIcon";

    /// <summary>Kept on the device, for all of these events.</summary>
    private const string CanPlayKey = "MergeGameCanPlay";

    private readonly LocalizedText _energyNumberText, unclaimedRewardsText;
    /// <summary>
    /// Three states of the same mark: popped in with "!", standing still with the number of prizes,
    /// and hidden.
    /// </summary>
    private readonly ScenarioBase indicatorOnScenario, claimIndicatorIdleScenario, indicatorOffScenario;
    private Preferences? _preferences;
    private MergeChainGameViewData? _mergeChainGameViewData;
    private bool _showForFirstActivation, _isPopupOpen;

    [Template(Address)]
    public MergeChainIcon() : base("gardenDaisy", "Garden", "lightning")
    {
        _energyNumberText = Label("", Number.At(38), 74, align: -1);
        var energy = Group(120, 54, Icon("lightning", 54).Left(0), _energyNumberText.Left(48)).At(-44, 66);
        unclaimedRewardsText = Badge("", 62);
        var mark = unclaimedRewardsText.Whole.At(66, 66);
        SceneObject.Add(energy).Add(mark);
        mark.Active = false;
        indicatorOnScenario = [Call(() => unclaimedRewardsText.SetNonLocalizedText("!")), Steps.Show(mark), Pop(mark)];
        claimIndicatorIdleScenario = [Steps.Show(mark)];
        indicatorOffScenario = [Steps.Hide(mark)];
    }

    [Inject]
    public void Remember(Preferences? preferences = null) => _preferences = preferences;

    /// <summary>
    /// With details of another type, the icon stays without energy and subscribes to nothing. The
    /// handlers can therefore rely on _mergeChainGameViewData being set.
    /// </summary>
    public override void Initialize(IIconData data)
    {
        base.Initialize(data);
        if ((data as EventIconData)?.Details is not MergeChainGameViewData game)
            return;
        _mergeChainGameViewData = game;
        _showForFirstActivation = game.Garden.IsNew;
        Listen<ReturnToLobbySignal>(UpdateIndicatorState);
        Listen<MiniGamePopupShownSignal>(OnPopupShown, data.Id);
        Listen<MiniGamePopupClosedSignal>(OnPopupClosed, data.Id);
        Listen<MiniGameCurrencyCollectedSignal>((int _) => OnEnergy(), data.Id);
        // This signal also comes for other currencies. That does no harm, because OnEnergy reads
        // the garden's own balance again instead of adding an amount.
        Listen<DynamicCurrencyInventoryUpdatedSignal>((ISignal _) => OnEnergy());
        OnEnergy();
    }

    /// <summary>
    /// Without preferences, only a new garden can call the player, and only until the mark has been
    /// drawn once.
    /// </summary>
    private bool CanPlay => _showForFirstActivation || _preferences?.GetInt(CanPlayKey) == 1;

    private void OnPopupShown(MiniGamePopupShownPayload shown) => _isPopupOpen = true;

    private void OnPopupClosed(MiniGamePopupClosedPayload closed)
    {
        // Closing an inner page leaves the main popup open, so only the main page's own closing
        // clears the flag.
        _isPopupOpen = closed.PageName != MergeChainMainPopupView.Page;
        Tell(isDue: false);
    }

    /// <summary>
    /// Energy that arrives while the popup is open doesn't call the player, who is already there.
    /// </summary>
    private void OnEnergy() => Tell(isDue: !_isPopupOpen && _mergeChainGameViewData!.Garden.Energy.CurrencyAmount >= _mergeChainGameViewData.EnergyWorthPlaying);

    private void Tell(bool isDue)
    {
        // A new garden is stored as playable even without enough energy. That keeps the mark on
        // after UpdateIndicatorState has cleared the flag, until the popup closes.
        _preferences?.Set(CanPlayKey, isDue || _showForFirstActivation ? 1 : 0);
        _energyNumberText.SetNonLocalizedText($"{_mergeChainGameViewData!.Garden.Energy.CurrencyAmount}");
        UpdateIndicatorState();
    }

    /// <summary>A prize is named by its number; the call to play is louder.</summary>
    private void UpdateIndicatorState()
    {
        var unclaimed = _mergeChainGameViewData!.Garden.Orders.UnclaimedOrdersAmount;
        // The number is written before the scenario runs, because the call to play replaces it
        // with "!". With 3 unclaimed prizes and a call to play, the player sees "!"; once the
        // popup has closed, the mark shows 3.
        unclaimedRewardsText.SetNonLocalizedText($"{unclaimed}");
        (CanPlay ? indicatorOnScenario : unclaimed == 0 ? indicatorOffScenario : claimIndicatorIdleScenario).ExecuteSafe();
        _showForFirstActivation = false;
    }
}
