using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.MergeChainGame.Runtime;

/// <summary>The last wish has come true.</summary>
internal sealed class MergeChainGrandPrizePopupView : Component
{
    public MergeChainGrandPrizePopupView(MergeGarden garden, Action<SceneObject> claim)
    {
        var order = garden.OrdersController.GrandPrizeOrder!;
        var rewards = new StandingRewards(860, 190);
        Group(0, 0, Shade(), Confetti(), Popup("Grand prize", 1250, null,
            Meadow(560, OnPath(Icon(garden.PictureOf(order.Item), 380)), Twinkles(800, 400).At(0, 0)),
            rewards.Top(630), Button("Claim", () => claim(rewards.SceneObject)).Bottom(70))).Fill().With(this);
        rewards.SetRewards(order.Rewards, default);
    }

    [Sample("mergeGrandPrize")]
    public static SceneObject Won() => Screen(new MergeChainGrandPrizePopupView(SampleGarden.Grown(50), static _ => { }));
}
