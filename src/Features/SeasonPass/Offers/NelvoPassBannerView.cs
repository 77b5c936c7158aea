using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.LevelScreens.Offers;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>The pass for who has just lost a level: it brings him back into it.</summary>
public sealed class NelvoPassBannerView : Component
{
    public const float Width = 900, Height = 232;

    private readonly SceneObject _perks = Group(0, 0), _outOfSpace = Icon("sizeIncrease", 90), _bombExploded = Icon("shield", 90), _outOfTime = Icon("timer", 90);
    private readonly LocalizedText _failReason = Tag("", 400, Red, 56);
    private string _id = "", _purchaseSource = "";

    [Template("NelvoPassBanner")]
    public NelvoPassBannerView() => Pressable(Card(Orange, Width, Height,
        Icon("crown", 150).Left(24, 8),
        Label("Season Pass", RibbonWords.At(56), 420, align: -1).At(-56, 50),
        Group(90, 90, _outOfSpace, _bombExploded, _outOfTime).At(-222, -34), Folding(Label("Play on for free!", Words.On(Orange), 330, align: -1), 100).At(10, -38),
        _perks.At(310, 52),
        Button("Open", OnClick, Green, 250, 104).At(310, -44),
        _failReason.At(0, Height / 2 + 2)), "pass", OnClick).SceneObject.With(this);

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
        (_outOfSpace.Active, _bombExploded.Active, _outOfTime.Active) = (failReason == "out_of_space", failReason == "bomb_went_off", failReason == "out_of_time");
        var (key, words) = failReason switch
        {
            "out_of_time" => ("OUT_OF_TIME", "Out of time!"),
            "bomb_went_off" => ("level_failed_bomb_exploded", "Kaboom!"),
            _ => ("OUT_OF_SPACE", "Out of space!"),
        };
        _failReason.SetLocalization(key, words);
        _failReason.Whole.Active = _outOfSpace.Active || _bombExploded.Active || _outOfTime.Active;
        _perks.Add(PerkList.Pictures(rewardsAssets, 74).At(0, 0));
    }

    private void OnClick()
    {
        SignalBus.Get<FailScreenPromotionBannerClickedSignal>().Invoke();
        SignalBus.Get<NelvoPassShowOfferPopupSignal>().Invoke(_id, new(_purchaseSource, "fail_are_you_sure_screen"));
    }
}
