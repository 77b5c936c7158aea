using Modules.Reward.Scripts.DynamicCurrency.Signals;
using Nelvora.Engine.Storage;
using Nelvora.Engine.Views;
using Nelvora.Game.LiveOps;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Screens.Widgets;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;

namespace Quillfen.Nelvora.MergeChainGame.Runtime;

/// <summary>
/// The garden's icon in the lobby. It always shows the energy, and is marked when there is enough to play, or when prizes can be claimed.
/// </summary>
public sealed class MergeChainGameIconViewController : MiniGameIconViewController
{
    public const string Address = "MergeChainIcon";

    /// <summary>A key on the device, shared by all of these events.</summary>
    private const string CanPlayKey = "MergeGameCanPlay";

    private readonly LocalizedText _energyNumberText;
    private Preferences _preferences = null!;
    private MergeChainGameViewData? _mergeChainGameViewData;
    private bool _isPopupOpen;

    [Template(Address)]
    public MergeChainGameIconViewController() : base("gardenDaisy", "Bloom Garden", "waterDrop")
    {
        _energyNumberText = AddAmount("waterDrop");
        SceneObject.Add(new TutorialObject(MiniGameConst.MergeChainGameFtueStep1, SceneObject.Get<Button>()));
    }

    protected override int UnclaimedRewards => _mergeChainGameViewData?.Garden.OrdersController.UnclaimedOrdersAmount ?? 0;

    [Inject]
    public void Remember(Preferences preferences) => _preferences = preferences;

    public override void Initialize(IIconData data)
    {
        base.Initialize(data);
        if ((data as EventIconData)?.Details is not MergeChainGameViewData game)
            return;
        _mergeChainGameViewData = game;
        Listen<MiniGamePopupShownSignal>(OnPopupShown, data.Id);
        Listen<MiniGamePopupClosedSignal>(OnPopupClosed, data.Id);
        Listen<MiniGameCurrencyCollectedSignal>((int _) =>
        {
            OnEnergy();
            ShowEnergy();
        }, data.Id);
        Listen<DynamicCurrencyInventoryUpdatedSignal>(OnCurrency);
        ShowEnergy();
        Calls |= game.IsFirstActivation;
    }

    /// <summary>The event is new or there is enough energy to play, and the player hasn't looked yet.</summary>
    private bool Calls
    {
        get => _preferences.GetInt(CanPlayKey) == 1;
        set
        {
            _preferences.Set(CanPlayKey, value ? 1 : 0);
            ((EventIconData)IconData!).BadgeIndicatorEnabled.Value = value;
        }
    }

    private bool HasEnergy => _mergeChainGameViewData!.Garden.CurrencyController.CurrencyAmount >= _mergeChainGameViewData.MinEnergyAmountForBadge;

    private void OnPopupShown(MiniGamePopupShownPayload shown) => _isPopupOpen = true;

    private void OnPopupClosed(MiniGamePopupClosedPayload closed)
    {
        _isPopupOpen &= closed.PageName != MergeChainLiveOpConst.Popups.MainPopup;
        Calls = false;
        ShowEnergy();
    }

    private void OnCurrency(DynamicInventoryUpdatedPayload gained)
    {
        // Energy from a level counts when it has arrived at the icon.
        if (gained.UseQueue || gained.CurrencyName != _mergeChainGameViewData!.DynamicCurrencyName)
            return;
        OnEnergy();
        ShowEnergy();
    }

    private void OnEnergy() => Calls = !_isPopupOpen && (HasEnergy || Calls);

    private void ShowEnergy() =>
        _energyNumberText.SetNonLocalizedText($"{_mergeChainGameViewData!.Garden.CurrencyController.CurrencyAmount}");
}
