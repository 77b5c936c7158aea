using Modules.NelvoPass.Scripts.Logic;
using Nelvora.Core.Signals;
using Nelvora.Core.Ticking;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Features.WeeklyPass.Reports;
using Nelvora.Game.Analytics;
using Nelvora.Game.LevelScreens.Offers;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.WeeklyPass.Screens;

/// <summary>Sells one pass or both: each tells first what the buyer has today.</summary>
public abstract class WeeklyPassOfferPopUp : WeeklyPassPopUp
{
    private const float HeaderHeight = 330;

    private readonly PassOfferCard[] _offers;
    private readonly SceneObject _atOnce;
    private WeeklyPassScreenArguments? _shown;

    private protected WeeklyPassOfferPopUp(string title, params ReadOnlySpan<PassOfferCard> offers)
    {
        _offers = [.. offers];
        Alike(_offers.SelectMany(static offer => offer.Perks));
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup(title, HeaderHeight + 44 + offers.Length * (PassOfferCard.Height + 24), OnCloseButtonDown,
                Header(HeaderHeight, Glow(440).At(0, 10), Twinkles(800, 170).Top(80), Row(24, Icon("gift", 120), Icon("trophy", 150), Icon("gift", 120)).Top(70),
                    _atOnce = Label("NELVO_PASS_BUY_REWARDS", Words.At(44), 880, lines: 2).Bottom(10)),
                Column(24, [.. _offers.Select(static offer => offer.SceneObject)]).Top(HeaderHeight + 32)))
            .With(this);
    }

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        _shown = screenArguments as WeeklyPassScreenArguments;
        if (_shown == null)
            return;
        foreach (var offer in _offers)
            offer.Show(_shown);
        _atOnce.Active = _offers.Any(static offer => offer.HasRewards);
        PassSeen.Opened(Page);
    }

    protected override string Page => "Activate";

    protected override void OnPurchase() => Leave();
    protected override void OnPremiumPurchase() => Leave();
    protected override void OnWake()
    {
        UpdateRunner.SecondsUpdate += LeaveAfterTheWeek;
        Listen<PassPaidAheadSignal>(Leave);
    }

    protected override void OnDestroy() => UpdateRunner.SecondsUpdate -= LeaveAfterTheWeek;

    /// <summary>What is paid then would only open the next one.</summary>
    private void LeaveAfterTheWeek()
    {
        if (_shown?.Pass.State is NelvoPassState.ResultState or NelvoPassState.NotActive)
            Leave();
    }

    private void OnCloseButtonDown()
    {
        PassSeen.Pressed(Page, "close");
        Leave();
        SignalBus.Get<FailScreenNelvoPassPromotionClickedSignal>().Invoke(ButtonType.CLOSE);
    }

    private void Leave()
    {
        if (_shown is not { } shown)
            return;
        _shown = null;
        WeeklyPassScreens.Close(GetName());
        shown.onCompleteAction?.Invoke();
    }
}

public sealed class NelvoPassPurchasePopUp : WeeklyPassOfferPopUp
{
    public const string ScreenName = "NelvoPassPurchasePopUp";

    [Template(ScreenName)]
    public NelvoPassPurchasePopUp() : base("NELVO_PASS_NAME", new PassOfferCard(isPremium: false)) { }

    [Sample("weeklyPassOffer")]
    public static SceneObject Sample() => SampleOpening.Open(new NelvoPassPurchasePopUp(), SampleWeek.At(cups: 17));

    public override string GetName() => ScreenName;
}
