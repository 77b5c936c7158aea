using Data;
using Modules.Gift.Scripts;
using Nelvora.Core.Views;
using Nelvora.Engine.Scenes;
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

    private readonly RisingRewards _gift = new();
    private readonly ScenarioBase _greeting;
    private readonly TmpPopInEffect congratsLetters = TmpPopInEffect.OnRibbon(FeastTitleHeight);

    [Template(ScreenName)]
    public WelcomeBackScreen()
    {
        SceneObject box;
        var claim = Button("Claim", OnClaimRewards);
        var header = FeastTitle("WELCOME_BACK_GIFT_HEADER");
        header.SceneObject.Add(congratsLetters);
        Screen(
            TreasureSky(),
            Giving(header.Whole, null, TellingAbove("We have missed you. This is for you:").Whole, box = GiftBox(GiftPattern.Stars, Violet, Pink, "fox", "bunny"), _gift.SceneObject, claim),
            Confetti())
            .With(this);
        _greeting = [Hide(_gift.SceneObject, claim.SceneObject), Call(congratsLetters.PlayPopInAnimation), Meanwhile(Pop(header.Whole)), Pop(box, 0.5f), Pop(_gift.SceneObject, 0.6f), Pop(claim.SceneObject)];
    }

    [Sample("linkGift")]
    public static SceneObject Sample() => SampleOpening.Open(new WelcomeBackScreen(), new WelcomeBackScreenArguments(new(1000, 0, GiftType.Coin)));

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        if (screenArguments is WelcomeBackScreenArguments { giftData: { } gift })
            _gift.SetRewards(GenericRewardsData.FromGifts([gift]), default);
        _greeting.ExecuteSafe();
    }

    public void OnClaimRewards()
    {
        Close();
        var leave = _screenArguments?.onCompleteAction;
        _screenArguments = null;
        leave?.Invoke();
    }
}
