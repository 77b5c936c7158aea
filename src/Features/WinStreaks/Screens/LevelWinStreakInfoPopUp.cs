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
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.WinStreaks.Screens;

/// <summary>Tells what each win in a row brings into the next level.</summary>
public sealed class LevelWinStreakInfoPopUp : PopUp
{
    public const string ScreenName = "LevelWinStreakInfoPopUp";

    private static readonly List<LevelWinStreakStep> Example = [new([PreBoosterKind.Lightning]), new([PreBoosterKind.Lightning, PreBoosterKind.Hourglass])];

    private readonly SceneObject _steps = Group(860, 0);
    private ILevelWinStreakService? _streak;
    private WinStreakReporter? _reporter;

    [Template(ScreenName)]
    public LevelWinStreakInfoPopUp() =>
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup("Lucky start", 1420, Close,
                Label("LUCKY_START_EXPLANATION", LargeInk, 840, lines: 3).Top(130), _steps.Top(360), Button("OK", Close, Green, 560, 170).Bottom(64)))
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
        foreach (var (index, step) in (_streak?.GetStepRewards() ?? Example).Index())
        {
            SceneObject[] presents = [.. step.PreBoosters.Select(static kind => Icon(GiftPictures.Of(kind), 104).SceneObject)];
            _steps.Add(Card(index < current ? Gold : Sky, 860, 142, Label($"{index + 1}", LargeInk, 90).Left(20), Row(14, presents).At(40, 0)).Top(index * 158));
        }
        Placing.RectOf(PopUpContainer!).SizeDelta = new(PopupWidth, 360 + _steps.ChildCount * 158 + 270);
        _reporter?.PresentsOpened(isFirst: _streak?.HasTutorialBeenShown() == false);
        _streak?.SetTutorialShownState(true);
        base.Activate(screenArguments);
    }

    private void Close()
    {
        _reporter?.PresentsClosed();
        UIContainer.Instance?.screenManager?.CloseScreen(ScreenName);
    }
}
