/*
 * Starts a daily level in three steps: the chosen day is announced, the click is reported, and one
 * of two commands begins the level. PreBoosterPlayView sets the day and the origin each time it is
 * activated. The origin then decides both which click signal is sent and which command may run.
 */
using Core.Signal;
using Data.DataBaseNS;
using Nelvora.Core;
using Nelvora.Game.LevelScreens.Commands;
using Quillfen.Nelvora.DailyPuzzle.Runtime;

namespace Nelvora.Game.LevelScreens.PreLevel;

/// <summary>Plays the level of a day for a ticket: from the calendar, or once more after it was lost.</summary>
public sealed class DailyPuzzlePlayButton : Component
{
    private Container _container = null!;
    private bool _openedFromFailLevel;

    public DateTime? SelectedDateTime { get; set; }

    [Inject]
    public void Construct(Container container) => _container = container;

    public void Initialize(bool openedFromFailLevel) => _openedFromFailLevel = openedFromFailLevel;

    public void StartGame()
    {
        // A null day is skipped, and the level then starts without a day being announced here.
        if (SelectedDateTime is { } day)
            SignalBus.Get<OnDailyDateTimeChangedSignal>().Invoke(day);
        var click = new DailyScreenClickPayload(DailyPuzzleViewClickType.Play);
        if (_openedFromFailLevel)
            SignalBus.Get<DailyPuzzleRetryScreenClickSignal>().Invoke(click);
        else
            SignalBus.Get<DailyPuzzleScreenClickSignal>().Invoke(click);
        // After a loss, usable blue lives lead to a restart, and the return keeps the play command
        // from running as well.
        if (_openedFromFailLevel && BlueHeartsSystemData.CanUseBlueLives)
        {
            new RestartEndPointCommand(ButtonLocation.FailScreenRestartButton, GameState.DAILYQUEST).Execute();
            return;
        }
        var play = _container.Create<DailyPuzzlePlayCommand>(GameState.DAILYQUEST);
        play.InitPreLevelParams(_openedFromFailLevel ? ButtonLocation.FailScreenRestartButton : ButtonLocation.Other, _openedFromFailLevel);
        play.Execute();
    }
}
