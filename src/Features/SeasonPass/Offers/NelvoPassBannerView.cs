using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.LevelScreens.Offers;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>The offer of the pass after a lost level. Buying it continues the level.</summary>
public sealed class NelvoPassBannerView : Component
{
    public const float Width = 900;

    private readonly SceneObject _perks = Group(0, 0);
    private string _id = "", _purchaseSource = "";

    [Template("NelvoPassBanner")]
    public NelvoPassBannerView() => Pressable(
        Offer(Plum, Width, "treasureShell", "Play on for free!", _perks, Button("Open", OnClick, Green, OfferButtonWidth, OfferButtonHeight)),
        "pass",
        OnClick).SceneObject.With(this);

    [Sample("passBanner")]
    public static SceneObject Sample()
    {
        var banner = new NelvoPassBannerView();
        banner.Initialize("", SamplePass.Perks, "out_of_time");
        return banner.SceneObject;
    }

    public void Initialize(string id, Dictionary<string, Sprite> rewardsAssets, string failReason)
    {
        _id = id;
        _purchaseSource =
            failReason switch { "out_of_time" => "out of time", "out_of_space" => "out of space", "restart" or "quit" => failReason, _ => "bomb" };
        _perks.Add(PerkList.Across(rewardsAssets, RoomInOffer(Width)).At(0, 0));
    }

    private void OnClick()
    {
        SignalBus.Get<FailScreenPromotionBannerClickedSignal>().Invoke();
        SignalBus.Get<NelvoPassShowOfferPopupSignal>().Invoke(_id, new(_purchaseSource, "fail_are_you_sure_screen"));
    }
}
