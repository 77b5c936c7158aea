/*
 * Builds a scene with a title, a place for one gift and a Claim button. Activate puts the gift
 * from the arguments into that place and runs the greeting. Claiming closes the screen and gives
 * control back to whoever opened it, through onCompleteAction.
 */
using Data;
using Modules.Gift.Scripts;
using Nelvora.Core.Views;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Returning;

public sealed class WelcomeBackScreenArguments(GiftData giftData) : ScreenArguments
{
    public GiftData giftData { get; } = giftData;
}

/// <summary>Greets players whom a link has brought, and shows the first of its presents.</summary>
public sealed class WelcomeBackScreen : Screen
{
    public const string ScreenName = "WelcomeBackScreen";

    private readonly RisingRewards _gift;
    private readonly ScenarioBase _greeting;
    private readonly TmpPopInEffect congratsLetters = TmpPopInEffect.OnRibbon(FeastTitleHeight);

    [Template(ScreenName)]
    public WelcomeBackScreen()
    {
        var place = Visit(IslandLook.Cove, GiftPattern.Stripes, Violet, Orange, "guestPanda", "guestFrog");
        _gift = new(place);
        var header = FeastTitle("WELCOME_BACK_GIFT_HEADER");
        header.SceneObject.Add(congratsLetters);
        Screen(
            place.Sky,
            Giving(
                header.Whole, close: null, FeastMessageAbove("We have missed you. This is for you:").Whole,
                place, _gift.SceneObject, Button("Claim", OnClaimRewards)),
            Confetti())
            .With(this);
        // Put together once here and run by each Activate, so it must refer to objects that live
        // as long as the screen.
        _greeting = [Call(congratsLetters.PlayPopInAnimation), Pop(header.Whole)];
    }

    [Sample("linkGift")]
    public static SceneObject Sample() => SampleOpening.Open(new WelcomeBackScreen(), new WelcomeBackScreenArguments(new(1000, 0, GiftType.Coin)));

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        // SetRewards takes a list, so the one gift is wrapped in one. If there is no gift, the
        // place isn't filled, but the greeting still plays and Claim still works.
        if (screenArguments is WelcomeBackScreenArguments { giftData: { } gift })
            _gift.SetRewards(GenericRewardsData.FromGifts([gift]), default);
        _greeting.ExecuteSafe();
    }

    public void OnClaimRewards()
    {
        Close();
        // The action is taken out and the arguments are dropped before it runs, so a second press
        // finds null and the opener doesn't go on twice.
        var leave = _screenArguments?.onCompleteAction;
        _screenArguments = null;
        leave?.Invoke();
    }
}
