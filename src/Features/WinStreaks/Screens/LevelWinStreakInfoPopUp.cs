using Modules.Gift.Scripts;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Features.WinStreaks.Streak;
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

    private static readonly List<LevelWinStreakStep> Example =
    [
        new([PreBoosterKind.Lightning, PreBoosterKind.Hourglass]), new([PreBoosterKind.Lightning, PreBoosterKind.Lightning, PreBoosterKind.Hourglass, PreBoosterKind.Hourglass]),
        new([PreBoosterKind.Lightning, PreBoosterKind.Lightning, PreBoosterKind.Hourglass, PreBoosterKind.Hourglass, PreBoosterKind.XpExtra]),
    ];

    private const float StepsPlace = 640, NamesHeight = 128, StepWidth = 860, Pitch = 158, PresentsPlace = 214, RoomForPresents = 630;

    private readonly SceneObject _steps = Group(StepWidth, 0);
    private ILevelWinStreakService? _streak;
    private WinStreakReporter? _reporter;

    [Template(ScreenName)]
    public LevelWinStreakInfoPopUp() =>
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup("Lucky start", 0, CloseInfoPopup,
                Header(Violet, 440, Glow(560).At(0, -20), Icon("gift", 190).At(0, -40), Icon("soapBubble", 330).At(0, -36), Twinkles(760, 260)),
                Label("LUCKY_START_EXPLANATION", LargeInk, 840, lines: 2).Top(480), _steps.Top(StepsPlace), Button("OK", ClickInfoPopupPlayButton).Bottom(64)))
            .With(this);

    [Sample("luckyStart")]
    public static SceneObject Explanation() => SampleOpening.Open(new LevelWinStreakInfoPopUp(), new ScreenArguments());

    [Inject]
    public void Inject(ILevelWinStreakService streak, WinStreakReporter reporter) => (_streak, _reporter) = (streak, reporter);

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        while (_steps.ChildCount > 0)
            _steps.Child(0).DestroyNow();
        var current = _streak?.GetCurrentStep() ?? 1;
        var steps = _streak?.GetStepRewards() ?? Example;
        // Each kind has a column, with its name above it: beside the pictures of a full row the words would be tiny.
        PreBoosterKind[] kinds = [.. steps.SelectMany(static step => step.PreBoosters).Distinct()];
        var width = RoomForPresents / Math.Max(kinds.Length, 1);
        LocalizedText[] names = [.. kinds.Select(kind => Label(WordsFor(kind), Ink, width - 14, lines: 2))], wins = [.. steps.Select(static _ => Folding(Label("", Ink.At(50), PresentsPlace - 44), 112))];
        foreach (var (column, name) in names.Index())
            _steps.Add(name.Top(4, PresentsPlace + (column + 0.5f) * width - StepWidth / 2).Whole);
        foreach (var (index, step) in steps.Index())
        {
            wins[index].SetLocalization("LUCKY_START_WINS", "{0:# win|# wins}", index + 1);
            var row = Card(index < current ? Gold : Sky, StepWidth, 142, wins[index].Left(20));
            foreach (var (column, kind) in kinds.Index())
            {
                if (step.PreBoosters.Count(present => present == kind) is > 0 and var count)
                    row.Add(Group(width, 142, Several(Icon(GiftPictures.Of(kind), 106), count).At(0, 0)).Left(PresentsPlace + column * width));
            }
            _steps.Add(row.Top(NamesHeight + index * Pitch));
        }
        Alike(names);
        Alike(wins);
        Placing.RectOf(PopUpContainer!).SizeDelta = new(PopupWidth, StepsPlace + NamesHeight + steps.Count * Pitch + 280);
        _reporter?.PresentsOpened(isFirst: _streak?.HasTutorialBeenShown() == false);
        _streak?.SetTutorialShownState(true);
        base.Activate(screenArguments);
    }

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
        _reporter?.PresentsClosed(button);
        Close();
    }
}
