/*
 * Shows the steps of the streak as cards side by side, with the reached ones in gold, and below
 * them a legend of the boosters. The constructor builds the fixed frame with an empty group for
 * the steps. Activate fills that group from the injected streak service, sets the height of the
 * popup and reports the opening, so Inject has to come first. Both buttons report their own name
 * before the popup closes.
 */
using Modules.Gift.Scripts;
using Nelvora.Engine.Views;
using Nelvora.Features.WinStreaks.Presents;
using Nelvora.Features.WinStreaks.Streak;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Localization;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.WinStreaks.Screens;

/// <summary>Tells what each win in a row brings into the next level.</summary>
public sealed class LevelWinStreakInfoPopUp : PopUp
{
    public const string ScreenName = "LevelWinStreakInfoPopUp";

    private const float StepsPlace = 640, StepsWidth = 880, StepHeight = 400, Gap = 16,
        NamesPlace = StepHeight + Gap, NamesHeight = 146, NamesMargin = 16;

    private readonly SceneObject _steps = Group(StepsWidth, 0);
    private ILevelWinStreakService _streak = null!;
    private WinStreakReporter _reporter = null!;

    [Template(ScreenName)]
    public LevelWinStreakInfoPopUp() =>
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup("Lucky start", 0, CloseInfoPopup,
                Meadow(
                    440, Somebody(Stance.Eager, "bear", 240, -310), Waving("koala", 240, 310),
                    Icon("gift", 170).At(0, -40), Icon("soapBubble", 300).At(0, -36), Twinkles(760, 260)),
                Label("LUCKY_START_EXPLANATION", LargeInk, 840, lines: 2).Top(480),
                _steps.Top(StepsPlace),
                Button("OK", ClickInfoPopupPlayButton).Bottom(64)))
            .With(this);

    [Sample("luckyStart")]
    public static SceneObject Explanation()
    {
        GameHost.Current.Part<ShownAlone>().Services.Bind<LevelWinStreakService>().AsInterfaces().Single();
        // Set on the model itself, since SetStep does nothing while the feature is locked. Step 1
        // turns the first card gold.
        LevelWinStreakData.Instance.model.CurrentStep = 1;
        return SampleOpening.Open(new LevelWinStreakInfoPopUp(), new ScreenArguments());
    }

    [Inject]
    public void Inject(ILevelWinStreakService streak, WinStreakReporter reporter) => (_streak, _reporter) = (streak, reporter);

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        // A popup that is opened again would otherwise show its old cards under the new ones.
        while (_steps.ChildCount > 0)
            _steps.Child(0).DestroyNow();
        var current = _streak.GetCurrentStep();
        var steps = _streak.GetStepRewards();
        // There is one gap fewer than there are cards, so one is added before dividing. Three
        // steps give 896 / 3 - 16, about 283 each, and five give about 163.
        var width = (StepsWidth + Gap) / steps.Count - Gap;
        // The labels are made ahead of the cards, so that Alike can treat them together once they
        // have their words.
        LocalizedText[] wins = [.. steps.Select(_ => Label("", Ink.At(50), width - 30))];
        foreach (var (index, step) in steps.Index())
        {
            wins[index].SetLocalization("LUCKY_START_WINS", "{0:# win|# wins}", index + 1);
            // Bubbles grow with the steps up to the full width less 10: of three, they take 84, 92
            // and 100 percent of it.
            var bubble = Bubble(step.PreBoosters, (width - 10) * (0.76f + 0.24f * (index + 1) / steps.Count));
            _steps.Add(
                Card(index < current ? Gold : Sky, width, StepHeight, bubble.At(0, 36), wins[index].Bottom(24))
                    .Top(0, index * (width + Gap) + (width - StepsWidth) / 2));
        }
        Alike(wins);
        // Explains each of the boosters.
        PreBoosterKind[] kinds = [.. steps.SelectMany(static step => step.PreBoosters).Distinct()];
        // Max avoids a division by zero if the steps hold no boosters. Three kinds get (880 - 32)
        // / 3, about 283 each, and their middles lie at about -283, 0 and 283.
        var room = (StepsWidth - 2 * NamesMargin) / Math.Max(kinds.Length, 1);
        var legend = Card(Cream, StepsWidth, NamesHeight).Top(NamesPlace);
        _steps.Add(legend);
        LocalizedText[] names = [.. kinds.Select(kind => Label(WordsFor(kind), Ink, room - 110, lines: 2))];
        foreach (var (column, kind) in kinds.Index())
            legend.Add(
                Group(room, NamesHeight, Icon(GiftPictures.Of(kind), 84).Left(4), names[column].Left(94))
                    .At((column + 0.5f) * room - StepsWidth / 2 + NamesMargin, 0));
        Alike(names);
        // The frame was built with height 0, and gets its real one here: 640 + 416 + 146 + 300 =
        // 1502. Whoever changes the height of the cards or the legend changes this too.
        Placing.RectOf(PopUpContainer!).SizeDelta = new(PopupWidth, StepsPlace + NamesPlace + NamesHeight + 300);
        _reporter.PresentsOpened(isFirst: !_streak.HasTutorialBeenShown());
        base.Activate(screenArguments);
    }

    /// <summary>The bubble contains everything with which the next level begins, one of each kind.</summary>
    private static SceneObject Bubble(IReadOnlyList<PreBoosterKind> presents, float size)
    {
        var kinds = presents.CountBy(static kind => kind).ToArray();
        // Pictures are stacked without a gap. Three at 0.36 would need 1.08 of the bubble's size
        // and stick out, while three at 0.3 need 0.9.
        var picture = size * (kinds.Length > 2 ? 0.3f : 0.36f);
        return Group(
            size, size, Icon("soapBubble", size).At(0, 0),
            Column(0, [.. kinds.Select(kind => Several(Icon(GiftPictures.Of(kind.Key), picture), kind.Value))]).At(0, 0));
    }

    /// <summary>
    /// A kind without words gets an empty label beside its picture.
    /// </summary>
    private static string WordsFor(PreBoosterKind kind) => kind switch
    {
        PreBoosterKind.Lightning => "prebooster_lightning_effect",
        PreBoosterKind.Hourglass => "MORE_TIME",
        PreBoosterKind.XpExtra => "prebooster_xpextra_effect",
        PreBoosterKind.None or _ => "",
    };

    private void CloseInfoPopup() => Close("X_button");
    private void ClickInfoPopupPlayButton() => Close("Play_button");

    private void Close(string button)
    {
        // Reported first, then closed by the inherited Close without arguments.
        _reporter.PresentsClosed(button);
        Close();
    }
}
