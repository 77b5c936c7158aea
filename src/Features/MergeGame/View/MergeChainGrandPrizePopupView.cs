using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.MergeChainGame.Runtime;

/// <summary>The last wish has come true.</summary>
internal sealed class MergeChainGrandPrizePopupView : Component
{
    public MergeChainGrandPrizePopupView(MergeGarden garden, Action<SceneObject> claim)
    {
        var order = garden.OrdersController.GrandPrizeOrder!;
        var rewards = new StandingRewards(940, 250);
        Group(0, 0, AreaSky(IslandLook.Garden, raised: 330), Confetti(), Moment(FeastTitle("Grand prize").Whole, null,
            Burst(2400).At(0, 220), Standing(Group(940, 800, Icon(garden.PictureOf(order.Item), 940).At(0, 0)), 0, -290), Twinkles(1000, 800).At(0, 220),
            rewards.At(0, -560), Button("Claim", () => claim(rewards.SceneObject)).Bottom(FeastButton))).Fill().With(this);
        rewards.SetRewards(order.Rewards, default);
    }

    [Sample("mergeGrandPrize")]
    public static SceneObject Won() => Screen(new MergeChainGrandPrizePopupView(SampleGarden.Grown(50), static _ => { }));
}
