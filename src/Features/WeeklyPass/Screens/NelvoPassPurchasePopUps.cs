/*
 * Shows one or more offer cards in a popup, lets the player switch between them and closes after a
 * purchase. The constructor stacks the cards in one place, Activate fills them with the current
 * pass, and Choose leaves one visible and fits the popup to it. The close button, purchases, a
 * signal and the end of the week all lead to Leave, which closes the popup and calls back. A
 * subclass supplies its cards and its screen name.
 */
using Modules.NelvoPass.Scripts.Logic;
using Nelvora.Core.Ticking;
using Nelvora.Engine.Views;
using Nelvora.Features.WeeklyPass.Reports;
using Nelvora.Game.Analytics;
using Nelvora.Game.LevelScreens.Offers;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.WeeklyPass.Screens;

/// <summary>
/// Sells a pass, and begins with what the buyer gets today. Only one of two offers is visible at a time.
/// Only used if <c>NelvoPassConfigData.enabled</c> is true.
/// </summary>
public abstract class WeeklyPassOfferPopUp : WeeklyPassPopUp
{
    private const float HeaderHeight = 400, Gap = 54;

    private readonly PassOfferCard[] _offers;
    private readonly SceneObject[] _pictures;
    private readonly LocalizedText _title;
    private readonly ChoiceBar? _choice;
    /// <summary>
    /// Where the cards begin, below the header and the choice bar if there is one. Choose needs it
    /// again for the popup's height.
    /// </summary>
    private readonly float _offersPlace;
    /// <summary>
    /// Null before a valid Activate and again after Leave, so it also tells whether the popup still
    /// has to be closed.
    /// </summary>
    private WeeklyPassScreenArguments? _shown;

    private protected WeeklyPassOfferPopUp(string title, params ReadOnlySpan<PassOfferCard> offers)
    {
        // A span can't be stored in a field, so its cards are copied into an array.
        _offers = [.. offers];
        _pictures = [.. _offers.Select(static offer => offer.PictureFor(HeaderHeight))];
        _offersPlace = HeaderHeight + Gap;
        Alike(_offers.SelectMany(static offer => offer.Perks));
        Screen(BackGroundImage = Shade(), PopUpContainer = Popup(_title = PopupTitle(title, ForSale), 0, OnCloseButtonDown, _pictures)).With(this);
        // A single offer gets no bar, and its card begins at 400 + 54 = 454. Several offers move
        // down by the bar's height and another 54.
        if (_offers.Length > 1)
        {
            _choice = new(PopupWidth - 130);
            _choice.Offer([.. _offers.Select((offer, place) => offer.ChoiceFor(() => Choose(place)))]);
            PopUpContainer.Add(_choice.Top(_offersPlace));
            _offersPlace += ChoiceBar.Height + Gap;
        }
        // The cards all lie at the same spot, so they would overlap until Choose hides all but
        // one.
        foreach (var offer in _offers)
            PopUpContainer.Add(offer.Top(_offersPlace));
    }

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        _shown = screenArguments as WeeklyPassScreenArguments;
        if (_shown == null)
            return;
        // The cards are filled before Choose(0), which reads the Height of the first one.
        foreach (var offer in _offers)
            offer.Show(_shown);
        if (_offers.Length == 1)
            _title.SetLocalization(_offers[0].PassName, _offers[0].PassName);
        Choose(0);
    }

    protected override string? Page => PassOfferCard.Page;

    protected override void OnPurchase() => Leave();
    protected override void OnPremiumPurchase() => Leave();
    protected override void OnWake()
    {
        UpdateRunner.SecondsUpdate += LeaveAfterTheWeek;
        Listen<PassPaidAheadSignal>(Leave);
    }

    protected override void OnDestroy() => UpdateRunner.SecondsUpdate -= LeaveAfterTheWeek;

    /// <summary>When the week is over, a purchase would only open the next week's pass.</summary>
    private void LeaveAfterTheWeek()
    {
        // A null _shown gives a null state, which matches neither value, so nothing happens before
        // opening or after leaving.
        if (_shown?.Pass.State is NelvoPassState.ResultState or NelvoPassState.NotActive)
            Leave();
    }

    private void Choose(int chosen)
    {
        _choice?.Show(chosen);
        for (var place = 0; place < _offers.Length; place++)
            _offers[place].SceneObject.Active = _pictures[place].Active = place == chosen;
        // A single card makes the popup 454 + 64 = 518 higher than the card itself.
        Placing.RectOf(PopUpContainer!).SizeDelta = new(PopupWidth, _offersPlace + _offers[chosen].Height + 64);
    }

    private void OnCloseButtonDown()
    {
        // A subclass that returns null for Page sends neither this report nor the signal below.
        if (Page != null)
            PassSeen.Pressed(Page, "close");
        Leave();
        if (Page != null)
            SignalBus.Get<FailScreenNelvoPassPromotionClickedSignal>().Invoke(ButtonType.CLOSE);
    }

    private void Leave()
    {
        if (_shown is not { } shown)
            return;
        // Cleared before closing and calling back, so that a second trigger, such as a purchase
        // followed by the weekly tick, does nothing.
        _shown = null;
        WeeklyPassScreens.Close(GetName());
        shown.onCompleteAction?.Invoke();
    }
}

/// <summary>
/// Offers only the plain pass, so there is no choice bar and the title becomes the name from its
/// card.
/// </summary>
public sealed class NelvoPassPurchasePopUp : WeeklyPassOfferPopUp
{
    public const string ScreenName = "NelvoPassPurchasePopUp";

    [Template(ScreenName)]
    public NelvoPassPurchasePopUp() : base("NELVO_PASS_NAME", new PassOfferCard(isPremium: false)) { }

    [Sample("weeklyPassOffer")]
    public static SceneObject Sample() => SampleOpening.Open(new NelvoPassPurchasePopUp(), SampleWeek.At(cups: 17));

    public override string GetName() => ScreenName;
    protected override string? Page => null;
}
