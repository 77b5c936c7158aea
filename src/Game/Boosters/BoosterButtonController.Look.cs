using Modules.Booster.Scripts;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Screens.Widgets;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Boosters;

public sealed partial class BoosterButtonController
{
    private const float Size = 190;

    private readonly SceneObject _picture, _lock, _countBackground, _priceBackground, _plusIcon, _freeText;
    private readonly LocalizedText _countText, _priceText, _unlockText, _boosterPurchaseAnimationText;
    private readonly TimerView _timer = Timer(186, TimeFormatterKind.LimitedTimeBoosterFormatter);
    private readonly CommonProgressBar _progressBar;
    private readonly ScenarioBase _collectibleScenario, _onActivatedScenario, _onDeactivatedScenario, _timerTutorialAnimation, _boosterPurchaseScenario;

    public BoosterButtonController(BoosterType boosterType, string icon)
    {
        BoosterType = boosterType;
        var button = IconButton(icon, OnButtonDown, Violet, Size);
        _picture = button.SceneObject.Child(0);
        _countText = Badge("", 70);
        _priceText = Label("", Number, 70);
        _unlockText = Label("", SmallWords, 150);
        _timer.Paint(Orange);
        button.SceneObject.Add(_lock = Group(Size, Size, Icon("lock", 90).At(0, 22), _unlockText.At(0, -46)));
        button.SceneObject.Add((_countBackground = _countText.Whole).Corner(System.Numerics.Vector2.One, -16, -16));
        button.SceneObject.Add(_priceBackground = Card(Green, 140, 60, Icon("coin", 50).Left(10), _priceText.Right(8)).Bottom(-26));
        button.SceneObject.Add(_plusIcon = Card(Green, 84, 60, Icon("plus", 40).At(0, 3)).Bottom(-26));
        button.SceneObject.Add((_freeText = Tag("FREE", 140, Green, 60).Whole).Bottom(-26));
        button.SceneObject.Add(_timer.Whole.Bottom(-26));
        button.SceneObject.Add((_progressBar = ProgressBar(Size - 20, 34)).Top(-44).Off());
        button.SceneObject.Add(_boosterPurchaseAnimationText = Label("", Number, Size).At(0, Size * 0.75f).Off());
        button.SceneObject.With(new ButtonInputHandler(button)).With(new TutorialObject($"{boosterType}", button)).With(this);

        _collectibleScenario = [Sound(SoundFxType.SuperBoosterChargerIncrease), Pulse(_picture, 1.35f)];
        _onActivatedScenario = [Show(_progressBar), Pulse(_picture, 1.25f)];
        _onDeactivatedScenario = [Hide(_progressBar)];
        _boosterPurchaseScenario = [Sound(SoundFxType.SuperBoosterChargerIncrease), Meanwhile(Pulse(_picture, 1.35f)), Pop(_boosterPurchaseAnimationText), Wait(1), Hide(_boosterPurchaseAnimationText)];
        _timerTutorialAnimation = [Pop(_timer), Pulse(_picture, 1.35f)];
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

    private void ShowTimeLeft(BindableProperty<TimeSpan> left)
    {
        Only(_timer);
        _timer.BindTimer(left);
    }

    /// <summary>A lesson wants the button bare.</summary>
    private void HideContents() => Only(null);

    private void Only(SceneObject? shown)
    {
        foreach (var part in (ReadOnlySpan<SceneObject>)[_lock, _countBackground, _priceBackground, _plusIcon, _freeText, _timer])
            part.Active = part == shown;
        _picture.Active = shown != _lock;
    }
}
