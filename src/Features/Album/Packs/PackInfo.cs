/*
 * Shows what a card pack holds, first in a small tooltip and then, after a tap on its info button,
 * in a popup that explains packs in general. InitializeTooltip looks the pack up in the running
 * album and fills in the texts and stars that the constructor laid out. The tooltip's analytics
 * data is handed on to the popup, which keeps its own copy and adds the tapped button to it for
 * each click report. The popup's Initialize must therefore run before its buttons are used.
 */
using FeatureToggles.Runtime;
using Modules.CardsLiveOp.Runtime.Data;
using Modules.CardsLiveOp.Runtime.Service;
using Modules.CardsLiveOp.Runtime.Signals;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Engine.Devices;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime.Signals;
using Quillfen.Nelvora.Tooltip.Runtime.View;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.CardsLiveOp.Runtime.View;

/// <summary>A bubble that shows the number of cards in a pack, and their quality.</summary>
public sealed class PackInfoTooltip : TooltipView<RewardInfoTooltipData<GenericRewardPackData>>
{
    private const float Width = 560;
    /// <summary>
    /// The constructor makes this many stars and InitializeTooltip walks over as many children, so
    /// both loops must go by the same number.
    /// </summary>
    private const int MostStars = 5;

    private readonly LocalizedText _amountText;
    private readonly SceneObject _newCards, _stars;
    private CardsDataProviderFactory? _providers;
    private CardsActiveEvent? _albums;
    private IPopupService _popups = null!;
    private TooltipAnalyticData _tooltipAnalyticData;

    [Template(BaseGenericRewardView.PackTooltipAddress)]
    public PackInfoTooltip() : base(TooltipArt.Parts(Width))
    {
        _stars = Row(-4);
        for (var i = 0; i < MostStars; i++)
            _stars.Add(Icon("star", 64));
        Parts.Body.SceneObject.Add(Column(14,
            _amountText = Label("", LargeInk, Width - 80), _stars,
            _newCards = Label("Only new ones!", Ink, Width - 80).Whole, IconButton("info", OnInfoButtonClick, Blue, 112)));
        var root = TooltipArt.Whole(Parts).With(this);
        _showScenario = [Pop(root, 0.2f)];
        _hideScenario = [Fade(root, 0, 0.15f)];
    }

    /// <summary>
    /// The two album services may be missing. The tooltip can still be made then, but
    /// InitializeTooltip closes it at once.
    /// </summary>
    [Inject]
    public void Inject(IPopupService popups, CardsDataProviderFactory? providers = null, CardsActiveEvent? albums = null) =>
        (_providers, _albums, _popups) = (providers, albums, popups);

    protected override void InitializeTooltip(RewardInfoTooltipData<GenericRewardPackData> data)
    {
        // A missing service yields null here, and comparing with true treats that like an inactive
        // album or an unknown pack name. Past this check the pack is known to be set.
        if (_albums?.IsActive != true || _providers?.Create(_albums.EventId).TryGetPackConfigById(data.Data.Name, out var pack) != true)
        {
            Close();
            return;
        }
        _tooltipAnalyticData = data.AnalyticData;
        _amountText.SetLocalization("cards_amount_tooltip_text", "{0} cards", pack!.Size);
        // A Tooltip value of 0 stands for no star count: the line about new cards takes the place
        // of the stars.
        _newCards.Active = pack.Tooltip == 0;
        _stars.Active = pack.Tooltip != 0;
        // With a value of 3 the children 0, 1 and 2 are shown and 3 and 4 hidden. A value above 5
        // just shows all five.
        for (var i = 0; i < MostStars; i++)
            _stars.Child(i).Active = i < pack.Tooltip;
    }

    private void OnInfoButtonClick() => ShowInfo().Forget();

    private async Task ShowInfo()
    {
        // The tooltip is closed only after this call has completed, so it stays open if the popup
        // fails to show.
        await _popups.ShowAsync(new AddressableAsset(PackInfoPopup.Address), _tooltipAnalyticData);
        SignalBus.Get<CloseTooltipSignal>().Invoke();
    }
}

/// <summary>Explains packs, and leads to the pages that explain more.</summary>
public sealed class PackInfoPopup : PopupViewBase, IPopupDataInitializable<TooltipAnalyticData>
{
    public const string Address = "AlbumPackInfoPopup";

    private readonly SceneObject _learnMoreButton;
    private TooltipAnalyticData _tooltipAnalyticData;
    private string _helpCenterUrl = "";

    [Template(Address)]
    public PackInfoPopup()
    {
        SceneObject panel;
        Screen(
            Shade(),
            panel = Popup(Quiet, "Card packs", 1110, Close,
                Study(470, Waving("owl", 270, -190), OnPath(Icon("albumPack", 310).SceneObject, 130)),
                Label("Each pack holds a few cards for your album. The more stars it has, the rarer its best card.", LargeInk, 840, lines: 4)
                    .Top(520),
                Row(30, _learnMoreButton = Button("Learn more", OnButtonClick, Blue, 500), Button("OK", Close, width: 340)).Bottom(64)))
            .With(this);
        _showScenario = [Pop(panel)];
        _hideScenario = [Fade(SceneObject, 0)];
    }

    [Sample("albumPackInfo")]
    public static SceneObject Sample()
    {
        var popup = new PackInfoPopup();
        // The sample has no analytics data. Initialize copes with the default value by making an
        // empty dictionary.
        return popup.SceneObject.With(new WhenShown(() => popup.Initialize(default)));
    }

    /// <summary>Without an address there is nothing more to learn.</summary>
    [Inject]
    public void Inject(IConfigDefaultsService configDefaults)
    {
        _helpCenterUrl = configDefaults.GetClientDefault("pack_information_link", "") ?? "";
        _learnMoreButton.Active = _helpCenterUrl.Length > 0;
    }

    /// <summary>
    /// ReportClick writes into ExtraAnalytics without a null check, and relies on the dictionary
    /// that is made here.
    /// </summary>
    public void Initialize(TooltipAnalyticData data)
    {
        // A copy, so that taps here don't change the caller's data.
        _tooltipAnalyticData = data with { ExtraAnalytics = new(data.ExtraAnalytics ?? []) };
        SignalBus.Get<HelpCenterPopupDisplayed>().Invoke(_tooltipAnalyticData);
    }

    public void OnButtonClick()
    {
        ReportClick("learn_more");
        GameHost.Current.Part<DeviceServices>().OpenUrl(_helpCenterUrl);
    }

    /// <summary>
    /// The OK button and the popup's own close button both end here, so both are reported as
    /// "close".
    /// </summary>
    public override void Close()
    {
        base.Close();
        ReportClick("close");
    }

    /// <summary>
    /// One key holds the latest button only: after "learn_more" the popup is still open, and
    /// closing it overwrites the entry with "close".
    /// </summary>
    private void ReportClick(string button)
    {
        _tooltipAnalyticData.ExtraAnalytics!["clicked_button"] = button;
        SignalBus.Get<HelpCenterPopupClicked>().Invoke(_tooltipAnalyticData);
    }
}
