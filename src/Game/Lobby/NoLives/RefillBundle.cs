using Data.DataBaseNS;
using Modules.InApp.Scripts;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.NoLives;

/// <summary>All lives and something more, for money.</summary>
public sealed class RefillBundle : Component
{
    public const float Height = 330;

    private readonly LocalizedText livesCount, coinAmount, boosterAmount, dicountText, buyText;
    private readonly SceneObject _coins, _boosters;
    private readonly (SceneObject Picture, Func<InAppModel, int> Count)[] _pictures;

    public RefillBundle(Action buy)
    {
        _pictures = [(Picture("sizeIncrease"), static pack => pack.undo), (Picture("timeFreeze"), static pack => pack.shuffle), (Picture("compass"), static pack => pack.hint)];
        Card(Gold, PopupWidth, Height,
            Row(24,
                Item(Icon("heart", 130).SceneObject, livesCount = Amount()),
                _coins = Item(Icon("coinPile", 130).SceneObject, coinAmount = Amount()),
                _boosters = Item(Group(130, 130, [.. _pictures.Select(static picture => picture.Picture)]), boosterAmount = Amount())).Left(40, -14),
            Button(buyText = ButtonLabel(Green, 330, 150), buy, Green, 330, 150).Right(40),
            (dicountText = Tag("", 300, Red, 80)).Whole.Top(-36, -300))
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
        var booster = Array.FindIndex(_pictures, picture => picture.Count(pack) > 0);
        _boosters.Active = booster >= 0;
        for (var i = 0; i < _pictures.Length; i++)
            _pictures[i].Picture.Active = i == booster;
        if (booster >= 0)
            boosterAmount.SetNonLocalizedText($"{_pictures[booster].Count(pack)}");
    }

    private static SceneObject Picture(string icon) => Icon(icon, 130).At(0, 0).SceneObject;
    private static LocalizedText Amount() => Label("", Ink.At(54), 160);
    private static SceneObject Item(SceneObject picture, LocalizedText amount) => Group(160, 200, picture.Top(0), amount.Bottom(0));
}
