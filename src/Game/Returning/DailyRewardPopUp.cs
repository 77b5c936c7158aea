/*
 * Shows the gifts of the running daily cycle and hands them over when Claim is pressed. Activate
 * passes the service's list to the base class for display; the base class calls Take once per
 * opening, then lets the prizes fly and closes. Construct must have run before that, as both steps
 * read the service.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Returning;

/// <summary>Today's present. The player gets it by claiming it.</summary>
public sealed class DailyRewardPopUp : PresentPopUp
{
    public const string ScreenName = "DailyRewardPopUp";

    private DailyRewardService _dailyRewardService = null!;

    [Template(ScreenName)]
    public DailyRewardPopUp()
        : base(
            "Daily gift", "Come back tomorrow for another one!",
            ByAir(IslandLook.Playground, GiftPattern.Dots, Orange, Pink, "guestPenguin", "koala", "guestBunny"), isGoodbye: true)
    { }

    [Sample("giftOfTheDay")]
    public static SceneObject Sample() => SampleOpening.Open(new DailyRewardPopUp(), new ScreenArguments());

    [Inject]
    public void Construct(DailyRewardService dailyRewardService) => _dailyRewardService = dailyRewardService;

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        // The base call also arms the Claim button, whose presses are ignored until then.
        base.Activate(screenArguments);
        Show(_dailyRewardService.GetGiftDataList());
    }

    protected override void Take() => _dailyRewardService.OnClaimReward();
}
