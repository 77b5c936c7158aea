/*
 * Draws the bundle as a ware with lives, coins, one kind of booster, a tag and a button that bears
 * the price. The constructor builds all pictures once, and Activate then fills in a product and
 * its price, and may be called again for another. Buying itself is left to the action that the
 * constructor receives.
 */
using Data.DataBaseNS;
using Modules.InApp.Scripts;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.NoLives;

/// <summary>Sells a full set of lives and something more for money.</summary>
public sealed class RefillBundle : Component
{
    /// <summary>
    /// The popup also uses this height, to hang the bundle below its own lower edge.
    /// </summary>
    public const float Height = OfferHeight;

    private const float HeartSize = 178, Size = 152;

    private readonly LocalizedText livesCount, coinAmount, boosterAmount, dicountText, buyText;
    private readonly SceneObject _coins, _boosters;
    /// <summary>
    /// The order is a ranking: Activate shows the first kind that the pack contains and passes over
    /// the rest.
    /// </summary>
    private readonly (SceneObject Picture, Func<InAppModel, int> Count)[] _pictures;

    public RefillBundle(Action buy)
    {
        _pictures = [(Picture("sizeIncrease"), static pack => pack.undo), (Picture("timeFreeze"), static pack => pack.shuffle), (
            Picture("compass"), static pack => pack.hint)];
        Ware(Violet, PopupWidth, Height, Height - 30,
            Row(44,
                Item(HeartSize, Icon("heart", HeartSize).SceneObject, livesCount = Amount()),
                _coins = Item(Size, Icon("coinPile", Size).SceneObject, coinAmount = Amount()),
                _boosters = Item(Size, Group(Size, Size, [.. _pictures.Select(static picture => picture.Picture)]), boosterAmount = Amount()))
                    .Left(30, -4),
            Button(buyText = ButtonLabel(Green, OfferButtonWidth, OfferButtonHeight), buy, Green, OfferButtonWidth, OfferButtonHeight).Right(36, -16),
            (dicountText = Tag("", 300, Red, 80)).Whole.Top(-36, (PopupWidth - OfferButtonWidth) / 2 - 36))
            .With(this);
    }

    [Sample("refillBundle")]
    public static SceneObject WithFreezes()
    {
        var bundle = new RefillBundle(static () => { });
        bundle.Activate(new InAppModel { coin = 200, shuffle = 2 }, "$1.99");
        return Screen(DaySky(), bundle.At(0, 0));
    }

    public void Activate(InAppModel pack, string price)
    {
        Whole.Active = true;
        buyText.SetNonLocalizedText(price);
        livesCount.SetNonLocalizedText($"{LifeSystemData.MaxLifeCount}");
        dicountText.SetNonLocalizedText($"x3 {LocalizationUtil.GetTranslation("VALUE")}".ToUpperInvariant());
        _coins.Active = pack.coin > 0;
        coinAmount.SetNonLocalizedText($"{pack.coin}");
        // The result is -1 for a pack without boosters, which hides the item and its pictures. A
        // pack with shuffle = 2 and no undo gives 1, so the timeFreeze picture appears with a 2.
        var booster = Array.FindIndex(_pictures, picture => picture.Count(pack) > 0);
        _boosters.Active = booster >= 0;
        for (var i = 0; i < _pictures.Length; i++)
            _pictures[i].Picture.Active = i == booster;
        if (booster >= 0)
            boosterAmount.SetNonLocalizedText($"{_pictures[booster].Count(pack)}");
    }

    /// <summary>
    /// All of them lie on the same spot, so no more than one may be active.
    /// </summary>
    private static SceneObject Picture(string icon) => Icon(icon, Size).At(0, 0).SceneObject;
    private static LocalizedText Amount() => Label("", Number.At(68), 160);
    private static SceneObject Item(float size, SceneObject picture, LocalizedText amount) => Group(size, 230, picture.Top(0), amount.Bottom(-4));
}
