using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.HoleGame.Runtime.View;

/// <summary>One goal of the level, and how many are still to be swallowed; in bonus levels, how many were.</summary>
public sealed class HoleGameGoalItemView : Component
{
    public const float Height = 112;
    private const float CountSeconds = 0.4f, LastCountSeconds = 0.1f;

    /// <summary>
    /// Margin is the space around the picture and its number, and Gap the one between them. A wide card has both in the
    /// middle, as if the number had two digits.
    /// </summary>
    private const float Margin = 12, Gap = 10, TwoDigits = 104;

    private readonly Image[] _imageReceivers;
    private readonly LocalizedText _amount;
    private readonly ScenarioBase showGoalItemScenario, collectItemScenario, increaseScenario,
        goalReachedScenario, ftueGoalReachedScenario, _allCollectedScenario;
    private string _itemId = "";
    private BindableProperty<int> _count = new();
    private int _lastUpdatedNumber;
    private float _shownNumber;

    public HoleGameGoalItemView(Look look, float width)
    {
        Image picture;
        SceneObject tick, smallTick, done;
        var sparks = Sparkles(width);
        // The picture grows a little when others arrive, and must still fit on the card then.
        var pictureSize = MathF.Min(100, width * 0.4f);
        var start = MathF.Max(Margin, (width - pictureSize - Gap - TwoDigits) / 2);
        var number = start + pictureSize + Gap;
        var room = width - number - Margin;
        Card(look, width, Height,
            done = Card(Mint, width, Height).Off(),
            picture = Icon("star", pictureSize).Left(start),
            _amount = Label("", Ink.At(room < TwoDigits ? 68 : 84), room, align: -1).Left(number, 2),
            tick = Icon("tick", 92).Left(number).Off(),
            smallTick = Icon("tick", 66).Left(start + pictureSize * 0.45f, -24).Off(),
            Group(0, 0).At(0, 0).With(sparks))
            .With(this);
        _imageReceivers = [picture];
        // The number grows as another picture arrives, but not into its own picture.
        Placing.RectOf(_amount).Pivot = new Vector2(0.3f, 0.5f);
        showGoalItemScenario = [Show(_amount), Hide(tick, done)];
        collectItemScenario = [Meanwhile(Pulse(picture, 1.15f, 0.12f)), Pulse(_amount, 1.08f, 0.12f)];
        increaseScenario = [Meanwhile(Pulse(picture, 1.12f)), Meanwhile(Pulse(_amount, 1.08f)), Pulse(SceneObject, 1.08f)];
        goalReachedScenario =
        [
            Sound(SoundFxType.TimeBaseBonusMilestoneReached), Hide(_amount), Show(done),
            Call(sparks.Play), Meanwhile(Pulse(SceneObject, 1.18f)), Pop(tick),
        ];
        ftueGoalReachedScenario =
            [Sound(SoundFxType.TimeBaseBonusMilestoneReached), Hide(_amount), Show(done), Call(sparks.Play), Pop(tick), Pulse(SceneObject, 1.3f)];
        _allCollectedScenario =
            [Sound(SoundFxType.TimeBaseBonusMilestoneReached), Show(done), Call(sparks.Play), Meanwhile(Pulse(SceneObject, 1.18f)), Pop(smallTick)];
    }

    /// <summary>The place where pictures arrive, which leaves the number in sight.</summary>
    public SceneObject Picture => _imageReceivers[0].SceneObject;

    public void Initialize(string id, BindableProperty<int> count, Sprite? picture, bool isBonusLevel)
    {
        _itemId = id;
        _count = count;
        _lastUpdatedNumber = count.Value;
        _shownNumber = count.Value;
        foreach (var image in _imageReceivers)
            image.Sprite = picture;
        _amount.SetNonLocalizedText($"{count.Value}");
        (!isBonusLevel && count.Value == 0 ? goalReachedScenario : showGoalItemScenario).ExecuteSafe();
    }

    /// <summary>Shows the new number. One that comes late doesn't make the counter go backwards.</summary>
    public void OnGoalChanged(int newValue, bool playAnimation, bool useFtueAnimation)
    {
        if (newValue >= _lastUpdatedNumber)
            return;
        _lastUpdatedNumber = newValue;
        _amount.SetNonLocalizedText($"{newValue}");
        if (playAnimation)
            collectItemScenario.ExecuteSafe();
        if (newValue > 0)
            return;
        (useFtueAnimation ? ftueGoalReachedScenario : goalReachedScenario).ExecuteSafe();
        SignalBus.Get<HoleGameGoalReachedShownSignal>().Invoke(_itemId);
    }

    public void OnGoalIncrease(int newValue, bool playAnimation)
    {
        if (newValue <= _lastUpdatedNumber)
            return;
        AnimateAmount(newValue);
        if (playAnimation)
            increaseScenario.ExecuteSafe();
    }

    /// <summary>Ends the counting. In a bonus level nothing is left of the goal, but the number of swallowed things still counts.</summary>
    public void OnAllCollected()
    {
        AnimateAmount(_count.Value, LastCountSeconds);
        _allCollectedScenario.ExecuteSafe();
    }

    /// <summary>Counts on from the visible number, however many things come at once.</summary>
    public void AnimateAmount(int newValue, float seconds = CountSeconds)
    {
        _lastUpdatedNumber = newValue;
        Motions.Current.Kill(this);
        Move.Value(_shownNumber, newValue, seconds, ShowAmount).For(this);
    }

    private void ShowAmount(float amount)
    {
        _shownNumber = amount;
        _amount.SetNonLocalizedText($"{MathF.Round(amount)}");
    }
}
