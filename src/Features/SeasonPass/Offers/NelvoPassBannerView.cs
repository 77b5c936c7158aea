using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.LevelScreens.Offers;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>The pass for who has just lost a level: it brings him back into it.</summary>
public sealed class NelvoPassBannerView : Component
{
    public const float Width = 900, Height = 264;

    private readonly SceneObject _perks = Group(0, 0);
    private string _id = "", _purchaseSource = "";

    [Template("NelvoPassBanner")]
    public NelvoPassBannerView() => Pressable(Card(Orange, Width, Height,
        Glow(330).At(-336, 10), Icon("crown", 208).At(-340, 12),
        Label("Play on for free!", RibbonWords.At(68), 640).At(98, 70), _perks.At(-42, -42),
        Button("Open", OnClick, Green, 290, 128).At(276, -42)), "pass", OnClick).SceneObject.With(this);

    [Sample("passBanner")]
    public static SceneObject Sample()
    {
        var banner = new NelvoPassBannerView();
        banner.Initialize("", SamplePass.Perks, "out_of_time");
        return banner.SceneObject;
    }

    public void Initialize(string id, Dictionary<string, Sprite> rewardsAssets, string failReason)
    {
        (_id, _purchaseSource) = (id, failReason switch { "out_of_time" => "out of time", "out_of_space" => "out of space", "restart" or "quit" => failReason, _ => "bomb" });
        _perks.Add(PerkList.Pictures(rewardsAssets, 100).At(0, 0));
    }

    private void OnClick()
    {
        SignalBus.Get<FailScreenPromotionBannerClickedSignal>().Invoke();
        SignalBus.Get<NelvoPassShowOfferPopupSignal>().Invoke(_id, new(_purchaseSource, "fail_are_you_sure_screen"));
    }
}
