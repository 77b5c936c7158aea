/*
 * Builds the pre-booster's button once, in the constructor, and prepares a scenario for each look
 * it can have. The card backgrounds form one group and the pieces at the corner another; a
 * scenario names one member of each and may add an animation. The other half of the class decides
 * which scenario runs and fills in the amount, the timer and the strength text.
 */
using Nelvora.Game.Screens.Widgets;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.Prebooster;

public sealed partial class PreboosterView
{
    private const float Width = 284, Height = 312;

    private readonly LocalizedText _amountText, _additionalParamText;
    private readonly TimerView _timerView;
    /// <summary>
    /// A localization key, not a format string; OnActivate passes it on together with the strength.
    /// </summary>
    private readonly string _additionalParamFormat;
    private readonly ScenarioBase _lockedScenario, _amountScenario, _timeLimitedScenario, _emptyScenario, _selectedScenario, _deselectedScenario,
        _freeScenario, _freeToSelectedScenario, _collectedScenario;

    public PreboosterView(PreBoosterKind kind, Action click)
    {
        _preBoosterKind = kind;
        // An unsupported kind, None included, throws here before any scene object is made.
        var (icon, key) = kind switch
        {
            PreBoosterKind.Lightning => ("lightning", "prebooster_lightning_effect"),
            PreBoosterKind.Hourglass => ("hourglass", "MORE_TIME"),
            PreBoosterKind.XpExtra => ("xpExtra", "prebooster_xpextra_effect"),
            PreBoosterKind.None or _ => throw new ArgumentOutOfRangeException(nameof(kind)),
        };
        _additionalParamFormat = key;
        // Assigned inside the nested calls below while the tree is being built, so that the
        // scenarios can refer to single pieces of it.
        SceneObject plain, chosen, locked, picture, amount, more, check, padlock, free, time;
        // The corner group sits at half the size less a margin: 284 / 2 - 20 = 122 across and 312
        // / 2 - 22 = 134 up.
        var button = Pressable(
            Group(Width, Height,
                Group(Width, Height, plain = Card(Sky, Width, Height), chosen = Card(Gold, Width, Height), locked = Card(Grey, Width, Height)),
                picture = Icon(icon, 156).At(0, 60).SceneObject,
                _additionalParamText = Folding(Label("", Ink.At(48), Width - 40), 108).Bottom(22),
                Group(0, 0,
                    amount = Group(0, 0, _amountText = Owned(74)),
                    more = Card(Green, 116, 64, Icon("coin", 46).At(-24, 2), Icon("plus", 36).At(26, 2)).At(-18, 22),
                    check = Icon("check", 78).SceneObject,
                    padlock = Icon("lock", 84).SceneObject,
                    free = Tag("Free!", 144).At(-22, 0).Whole,
                    time = Group(0, 0, _timerView = Timer(190, TimeFormatterKind.CountdownFormatter).At(-50, 0)))
                        .At(Width / 2 - 20, Height / 2 - 22)),
            $"{kind}", click);
        button.SceneObject.With(this).Add(new TutorialObject(PreboosterConfig.GetTutorialId(kind), button));

        // Locked and unavailable pre-boosters share this look; they differ in the message after a
        // click.
        _lockedScenario = [Only(locked), Only(padlock)];
        _amountScenario = [Only(plain), Only(amount)];
        _deselectedScenario = [Only(plain), Only(amount)];
        _emptyScenario = [Only(plain), Only(more)];
        // Uses the chosen card without a click, because the controller reports a time-limited
        // pre-booster as selected by itself.
        _timeLimitedScenario = [Only(chosen), Only(time)];
        _selectedScenario = [Only(chosen), Only(check), Meanwhile(Pop(picture)), Pop(check)];
        _freeScenario = [Only(plain), Only(free)];
        _collectedScenario = [Only(chosen), Only(check), Meanwhile(Pulse(picture, 1.35f)), Pop(check)];
        // Has the same steps as the selected scenario, so a change to how a choice looks belongs
        // in both.
        _freeToSelectedScenario = [Only(chosen), Only(check), Meanwhile(Pop(picture)), Pop(check)];
    }
}
