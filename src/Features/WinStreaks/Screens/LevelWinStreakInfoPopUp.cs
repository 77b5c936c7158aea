using Modules.Gift.Scripts;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Features.WinStreaks.Streak;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.Common.Common;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.WinStreaks.Screens;

/// <summary>Tells what each win in a row brings into the next level.</summary>
public sealed class LevelWinStreakInfoPopUp : PopUp
{
    public const string ScreenName = "LevelWinStreakInfoPopUp";

    private static readonly List<LevelWinStreakStep> Example = [new([PreBoosterKind.Lightning]), new([PreBoosterKind.Lightning, PreBoosterKind.Lightning, PreBoosterKind.Hourglass, PreBoosterKind.Hourglass])];

    private const float StepsPlace = 650, Pitch = 158, PresentsPlace = 214, RoomForPresents = 640;

    private readonly SceneObject _steps = Group(860, 0);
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
        var width = MathF.Min(RoomForPresents / steps.Max(static step => step.PreBoosters.Distinct().Count()), 370);
        List<TMPLocalization> told = [];
        foreach (var (index, step) in steps.Index())
        {
            var presents = Row(0, [.. step.PreBoosters.GroupBy(static kind => kind).Select(same => Present(same.Key, same.Count(), width))]);
            told.AddRange(presents.GetAllInChildren<TMPLocalization>());
            var wins = Folding(Label("", Ink.At(50), PresentsPlace - 44), 112);
            wins.SetLocalization("LUCKY_START_WINS", "{0:# win|# wins}", index + 1);
            _steps.Add(Card(index < current ? Gold : Sky, 860, 142, wins.Left(20), presents.Left(PresentsPlace)).Top(index * Pitch));
        }
        Alike(told);
        Placing.RectOf(PopUpContainer!).SizeDelta = new(PopupWidth, StepsPlace + _steps.ChildCount * Pitch + 280);
        _reporter?.PresentsOpened(isFirst: _streak?.HasTutorialBeenShown() == false);
        _streak?.SetTutorialShownState(true);
        base.Activate(screenArguments);
    }

    /// <summary>As many pictures as there are gifts of the kind.</summary>
    private static SceneObject Present(PreBoosterKind kind, int count, float width)
    {
        const float size = 84, shift = 28;
        var words = size + (count - 1) * shift + 8;
        var present = Group(width, 110, Label(WordsFor(kind), Ink, width - words - 12, align: -1, lines: 2).Left(words));
        for (var i = 0; i < count; i++)
            present.Add(Icon(GiftPictures.Of(kind), size).Left(i * shift).SceneObject);
        return present;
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
