using Modules.Gift.Scripts;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Returning;

/// <summary>Today's present. It is the player's when he takes it.</summary>
public sealed class DailyRewardPopUp : PresentPopUp
{
    public const string ScreenName = "DailyRewardPopUp";

    private const float BoxSize = 560;

    private readonly Unwrapping _unwrapping;
    private DailyRewardService? _dailyRewardService;

    [Template(ScreenName)]
    public DailyRewardPopUp() : this(Icon("giftClosed", BoxSize).SceneObject, Icon("giftOpen", BoxSize).SceneObject) { }

    private DailyRewardPopUp(SceneObject closed, SceneObject open) : base("Daily gift", "Come back tomorrow for another one!", AreaSky(IslandLook.ToyTown), Delivery(closed, open)) =>
        SceneObject.Add(_unwrapping = new Unwrapping(closed, open, Prizes));

    [Sample("giftOfTheDay")]
    public static SceneObject Sample()
    {
        var popup = new DailyRewardPopUp();
        popup.Show([new(50, 0, GiftType.Coin), new(1, 0, GiftType.Booster)]);
        return SampleOpening.Open(popup, new ScreenArguments());
    }

    [Inject]
    public void Construct(DailyRewardService dailyRewardService) => _dailyRewardService = dailyRewardService;

    /// <summary>Two friends have brought it.</summary>
    private static SceneObject Delivery(SceneObject closed, SceneObject open) => Group(0, 0,
        Friend("guestPenguin", 410, -335), Friend("guestBunny", 470, 336), Standing(Group(BoxSize, 467, closed.At(0, 0), open.At(0, 0)), 25, MomentGround - 70), Twinkles(900, 700)).At(0, 0);

    private static SceneObject Friend(string guest, float size, float x) => Standing(Figure(guest, size, phase: 0.5f + x / PopupWidth, hops: false), x, MomentGround - 58);

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        _unwrapping.Begin();
        if (_dailyRewardService != null)
            Show(_dailyRewardService.GetGiftDataList());
    }

    protected override void Take() => _dailyRewardService?.OnClaimReward();
}
