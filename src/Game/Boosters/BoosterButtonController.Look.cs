using Modules.Booster.Scripts;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Common;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Boosters;

public sealed partial class BoosterButtonController
{
    private const float Size = 190;

    private static readonly AddressableAsset TooltipAsset = new(GenericTextTooltip.Address);

    private readonly SceneObject _picture, _lock, _countBackground, _priceBackground, _freeText, _timeBackground;
    private readonly LocalizedText _countText, _priceText, _unlockText, _timeText;
    private readonly CommonProgressBar _progressBar;

    public BoosterButtonController(BoosterType boosterType, string icon)
    {
        BoosterType = boosterType;
        var button = IconButton(icon, OnButtonDown, Violet, Size);
        _picture = button.SceneObject.Child(0);
        _countText = Badge("", 70);
        _priceText = Label("", Number, 70);
        _unlockText = Label("", SmallWords, 150);
        button.SceneObject.Add(_lock = Group(Size, Size, Icon("lock", 90).At(0, 22), _unlockText.At(0, -46)));
        button.SceneObject.Add((_countBackground = _countText.Whole).Corner(System.Numerics.Vector2.One, -16, -16));
        button.SceneObject.Add(_priceBackground = Card(Green, 140, 60, Icon("coin", 50).Left(10), _priceText.Right(8)).Bottom(-26));
        button.SceneObject.Add((_freeText = Tag("FREE", 140, Green, 60).Whole).Bottom(-26));
        _timeText = Tag("", 150, Orange, 60);
        button.SceneObject.Add((_timeBackground = _timeText.Whole).Bottom(-26));
        button.SceneObject.Add((_progressBar = ProgressBar(Size - 20, 34)).Top(-44).Off());
        button.SceneObject.With(this);
    }

    private void ShowLocked(int level)
    {
        Only(_lock);
        _unlockText.SetNonLocalizedText(LocalizationUtil.GetLocalizedLevelText(level));
    }

    private void ShowAmount(int amount)
    {
        Only(_countBackground);
        _countText.SetNonLocalizedText($"{amount}");
    }

    private void ShowPrice(int price)
    {
        Only(_priceBackground);
        _priceText.SetNonLocalizedText($"{price}");
    }

    private void ShowFree() => Only(_freeText);

    private void ShowTimeLeft(TimeSpan left)
    {
        Only(_timeBackground);
        _timeText.SetNonLocalizedText(DurationNamingConvention.SecondsToOneLetterFormat((int)left.TotalSeconds));
    }

    private void Only(SceneObject shown)
    {
        foreach (var part in (ReadOnlySpan<SceneObject>)[_lock, _countBackground, _priceBackground, _freeText, _timeBackground])
            part.Active = part == shown;
        _picture.Active = shown != _lock;
    }
}
