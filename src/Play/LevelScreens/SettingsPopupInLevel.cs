/*
 * Builds the pause popup of a level, with its switches, a home button, a support button and one
 * that continues. The constructor builds the tree once; Receive must have handed over the game
 * state and the clock before Activate runs, because Activate reads the state. Activate then sets
 * up the look, the size and the signals afresh at each opening. Deactivate and DeactivateNow both
 * end in Hide, which sends the opposite values of the two signals that Activate sent.
 */
using Modules.UI.Settings.Scripts;
using Nelvora.Core;
using Nelvora.Engine.Views;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Levels;
using Nelvora.Game.LevelScreens;
using Nelvora.Game.LevelScreens.PreLevel;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Registry;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace UI.ScreenNS.SettingsNs;

/// <summary>The settings during a level, which is paused. They open at once, since the clock has already stopped.</summary>
[ScreenPlace(State = UIState.SHAREDPLAY)]
public sealed class SettingsPopupInLevel : SettingsPopUp
{
    public const string ScreenName = SettingsPopupNameResolver.InLevel;

    /// <summary>
    /// The fixed space above and below the switches. Activate puts the measured height of their
    /// list in between.
    /// </summary>
    private const float AboveSwitches = MeadowHeight + 40, BelowSwitches = 540;

    private readonly Image _darkBackground;
    private readonly SceneObject _panel, _switches;
    private readonly HomeButton _homeButton;
    private readonly ScenarioBase _animation;
    private IGameStateManager _game = null!;
    private ITimeBaseLevelViewProvider _clock = null!;

    [Template(ScreenName)]
    public SettingsPopupInLevel()
    {
        Screen(
            // A daily level isn't darkened, but waits as well.
            Glass(),
            _darkBackground = Shade(),
            _panel = Popup(Quiet, "Paused", 1160, OnExitButtonDown,
                NightCamp(Asleep("owl", 272, -80), Asleep("chick", 196, 126)),
                (_switches = QuietList(MusicRow(), SoundRow(), VibrationRow())).Top(AboveSwitches),
                Row(
                    24,
                    _homeButton = new HomeButton(failScreen: false),
                    Button("Support", OnSupportButtonDown, Blue, 398, 130, "help"))
                    .Bottom(BelowSwitches - 210),
                Button("Continue", GoOn).Bottom(64)))
            .With(this);
        _homeButton.Initialize(ButtonLocation.SettingsScreenBaseHomeButton);
        _animation = [Pop(_panel, 0.2f)];
    }

    [Inject]
    public void Receive(IGameStateManager game, ITimeBaseLevelViewProvider clock) => (_game, _clock) = (game, clock);

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        SceneObject.Active = true;
        _darkBackground.SceneObject.Active = _game.GameState != GameState.DAILYQUEST;
        SignalBus.Get<SettingsPopUpInLevelStatusSignal>().Invoke(true);
        SetCurrencyPanelVisibility();
        canvas.Enabled = true;
        canvasGroup.Alpha = 1;
        lastScreenArguments = screenArguments;
        SetInteractable(true);
        ShowSettings(screenArguments);
        var size = Placing.RectOf(_panel);
        // The panel grows with its list: if the switches measure 400, its height is MeadowHeight +
        // 40 + 400 + 540, which is MeadowHeight + 980. The width stays as it was.
        size.SizeDelta = size.SizeDelta with { Y = AboveSwitches + Placing.RectOf(Fit(_switches)).SizeDelta.Y + BelowSwitches };
        SignalBus.Get<SettingsPopupSortingOrderChangedSignal>().Invoke(canvas.Order + 1);
        SignalBus.Get<SettingsAnimationStartSignal>().Invoke(false);
        _animation.ExecuteSafe();
    }

    public override void Deactivate(CloseScreenArguments closeScreenArguments) => Hide();
    public override void DeactivateNow(CloseScreenArguments closeScreenArguments) => Hide();

    private void GoOn()
    {
        // The level's own pause view, if there is one, hears of it before the popup leaves by the
        // same way as its exit button.
        _clock.GetPausePopUpView()?.OnContinueClicked();
        OnExitButtonDown();
    }

    private void Hide()
    {
        // Two methods lead here, so a second call must end at once. Otherwise the signals and the
        // completion action would go out twice for one opening.
        if (!SceneObject.Active)
            return;
        SceneObject.Active = false;
        SignalBus.Get<SettingsPopUpInLevelStatusSignal>().Invoke(false);
        ResetScreen();
        SignalBus.Get<SettingsAnimationStartSignal>().Invoke(true);
        // Comes last, so that the action finds the popup hidden and both signals sent.
        SettingsScreenArguments.onCompleteAction?.Invoke();
    }
}
