/*
 * Shows the pass as an offer on the fail screen, with a tag, a help icon and perks that suit the
 * way the level was lost. The constructor builds all variants, and Initialize switches on the ones
 * that fit. A click reports the banner and then opens the offer popup, using the id and the source
 * that Initialize has kept.
 */
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Views;
using Nelvora.Game.LevelScreens.Offers;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.NelvoPassV2.Data;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>The offer of the pass after a lost level. Buying it continues the level.</summary>
public sealed class NelvoPassBannerView : Component
{
    public const float Width = 900;

    private const float HelpSize = 116;
    private const int MostPerks = 3;

    /// <summary>
    /// All three lie at the same spot, so no more than one may be active.
    /// </summary>
    private readonly SceneObject _perks = Group(0, 0), _removeTiles = Icon("compass", HelpSize).SceneObject,
        _extraTime = Icon("hourglass", HelpSize).SceneObject, _undo = Icon("shield", HelpSize).SceneObject;
    private readonly LocalizedText _failReason = Tag("", 400, Red, 52);
    private string _id = "", _purchaseSource = "";

    [Template("NelvoPassBanner")]
    public NelvoPassBannerView()
    {
        var offer = Offer(
            Plum, Width, "treasureShell", "Play on with the pass!", _perks, Button("Open", OnClick, Green, OfferButtonWidth, OfferButtonHeight));
        foreach (var help in (ReadOnlySpan<SceneObject>)[_removeTiles, _extraTime, _undo])
            offer.Add(help.Left(16, -50));
        // As far down as the name allows: another button may stand right above.
        offer.Add(_failReason.At(0, OfferHeight / 2));
        // The whole tile reacts like its button: both call OnClick.
        Pressable(offer, "pass", OnClick).SceneObject.With(this);
    }

    [Sample("passBanner")]
    public static SceneObject Sample()
    {
        var banner = new NelvoPassBannerView();
        banner.Initialize("", SamplePass.Perks, "out_of_time", logger: null);
        return banner.SceneObject;
    }

    public void Initialize(string id, Dictionary<string, Sprite> rewardsAssets, string failReason, ILogger? logger)
    {
        // Three perks still fit. With four the banner logs an error and switches itself off before
        // anything is filled in.
        if (rewardsAssets.Count > MostPerks)
        {
            logger?.Error($"Required perks number {rewardsAssets.Count} is invalid, banner was deactivated!", NelvoPassLiveOpConst.Tag);
            SceneObject.Active = false;
            return;
        }
        _id = id;
        // Words for the purchase source. Any reason not listed, "bomb_went_off" included, becomes
        // "bomb".
        _purchaseSource =
            failReason switch { "out_of_time" => "out of time", "out_of_space" => "out of space", "restart" or "quit" => failReason, _ => "bomb" };
        _removeTiles.Active = failReason == "out_of_space";
        _extraTime.Active = failReason == "out_of_time";
        _undo.Active = failReason == "bomb_went_off";
        // The key finds the translation, and the words go with it. Other reasons, such as "quit",
        // get an empty key, which hides the tag below.
        var (key, words) = failReason switch
        {
            "out_of_space" => ("OUT_OF_SPACE", "Out of space!"),
            "out_of_time" => ("OUT_OF_TIME", "Out of time!"),
            "bomb_went_off" => ("level_failed_bomb_exploded", "Kaboom!"),
            _ => ("", ""),
        };
        _failReason.SetLocalization(key, words);
        _failReason.Whole.Active = key.Length > 0;
        _perks.Add(PerkList.Across(rewardsAssets, RoomInOffer(Width)).At(0, 0));
    }

    private void OnClick()
    {
        SignalBus.Get<FailScreenPromotionBannerClickedSignal>().Invoke();
        SignalBus.Get<NelvoPassShowOfferPopupSignal>().Invoke(_id, new(_purchaseSource, "fail_are_you_sure_screen"));
    }
}
