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
    private readonly PassOfferCard[] _offers;
    private WeeklyPassScreenArguments? _shown;

    private protected WeeklyPassOfferPopUp(string title, params ReadOnlySpan<PassOfferCard> offers)
    {
        _offers = [.. offers];
        Alike(_offers.SelectMany(static offer => offer.Perks));
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup(title, 170 + offers.Length * (PassOfferCard.Height + 30), OnCloseButtonDown, Column(30, [.. _offers.Select(static offer => offer.SceneObject)]).Top(110)))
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
