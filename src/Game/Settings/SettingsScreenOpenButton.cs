/*
 * Draws the button that opens the settings and starts everything that follows a press.
 * OnSettingsButtonDown reports the press, then OpenSettings asks the resolver for a popup, raises
 * SettingsPopupOpenedSignal and opens the screen. The arguments carry an action that raises
 * SettingsPopupClosedSignal when the popup closes. A SettingsPopupSignalResponder on the picture
 * hears both signals and turns it there and back.
 */
using Modules.Core.Scripts.Stats;
using Modules.UI.Settings.Signals;
using Nelvora.Core;
using Nelvora.Engine.Motion;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Common.SettingsNotification;
using UI.ScreenNS.SettingsNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.UI.Settings.Scripts;

/// <summary>The gear; in a lobby with the newer menu three bars.</summary>
public sealed class SettingsScreenOpenButton : Component
{
    /// <summary>
    /// Opening turns the picture to -90 degrees and closing turns it back to 0, each in a quarter
    /// of a second. Fast takes the shorter way: from an angle of 270 the remainder of 0 - 270 by
    /// 360 is 90, so it goes on to 360 instead of back through 270 degrees.
    /// </summary>
    private static readonly SignalResponderAnimationData QuarterTurn = new(
        ShouldPlayAnimation: true, new(new(0, 0, -90), 0.25f, Ease.OutBack, RotateMode.Fast), new(default, 0.25f, Ease.OutQuad, RotateMode.Fast));

    private AppCycleAnalyticsService _analytics = null!;
    private SettingsPopupNameResolver _popupName = null!;
    private IGameStateManager _game = null!;

    [Inject]
    public void Construct(AppCycleAnalyticsService analytics, SettingsPopupNameResolver popupName, IGameStateManager game) =>
        (_analytics, _popupName, _game) = (analytics, popupName, game);

    public enum Location { Lobby = 0, NormalInGame = 1, DailyInGame = 2, HamburgerMenu = 3 }

    private readonly Location _location;
    /// <summary>
    /// Null if the button holds no matching picture; it then opens the settings as usual, but
    /// nothing turns or changes to the menu's bars.
    /// </summary>
    private readonly Image? settingButton;

    public SettingsScreenOpenButton(Location location, float size)
    {
        _location = location;
        var button = IconButton("gear", OnSettingsButtonDown, Blue, size).SceneObject;
        // The test for children passes over an object of the same name that only holds other
        // parts.
        settingButton = button.GetAllInChildren<Image>(includeInactive: true)
            .Find(static image => image.Name == "gear" && image.SceneObject.ChildCount == 0);
        if (settingButton != null)
            Turn(settingButton.SceneObject, location);
        // Only the lobby's button carries the notification mark. It starts switched off and is
        // handed to the view.
        if (location == Location.Lobby)
        {
            var mark = Badge("").Corner(Vector2.One, -14, -14).Off();
            button.Add(mark.Whole);
            button.Add(new SettingsNotificationMarkView(mark, SettingsButton.All));
        }
        button.With(this);
    }

    /// <summary>The days of the puzzle are played on the same screen as the levels.</summary>
    private Location Origin =>
        _location == Location.NormalInGame && _game.GameState == GameState.DAILYQUEST ? Location.DailyInGame : _location;

    public void Activate() => SceneObject.Active = true;
    public void Deactivate() => SceneObject.Active = false;

    public void OnSettingsButtonDown()
    {
        // The toggle alone decides the event, so with the new menu a press within a level is
        // reported as a menu click too; Origin tells them apart.
        if (_popupName.NewMenuEnabled)
            _analytics.SendMenuButtonClickedStat(Origin);
        else
            _analytics.SendSettingsButtonClickedStat(Origin);
        OpenSettings();
    }

    /// <summary>A running level is held from the first signal to the second.</summary>
    public void OpenSettings()
    {
        // Nothing is raised unless a popup can be asked for and isn't open yet. Otherwise the
        // opened signal could go out without a closed one to follow.
        if (_popupName.GetName() is not { } name || UIContainer.Instance?.screenManager is not { } screens || screens.IsScreenActive(name))
            return;
        SignalBus.Get<SettingsPopupOpenedSignal>().Invoke();
        screens.OpenScreen(name, new SettingsScreenArguments(Origin, static () => SignalBus.Get<SettingsPopupClosedSignal>().Invoke()));
    }

    /// <summary>In a level, the picture is in front of the shade, where it can't be touched.</summary>
    private static void Turn(SceneObject picture, Location location)
    {
        // Without a canvas, as in the lobby, the responder only turns the picture and leaves the
        // drawing order alone.
        var canvas = location == Location.Lobby ? null : new Canvas { ReceivesInput = false };
        if (canvas != null)
            picture.Add(canvas);
        picture.Add(new SettingsPopupSignalResponder(Placing.RectOf(picture), QuarterTurn, canvas));
    }

    /// <summary>Keeps its present picture, even if the menu changes later.</summary>
    protected override void OnStart()
    {
        // Done here and not in the constructor, because the resolver is injected only after
        // construction.
        if (_location != Location.Lobby || settingButton == null)
            return;
        settingButton.Sprite = Picture(!_popupName.NewMenuEnabled ? "gear" : "menu");
        if (_popupName.NewMenuEnabled)
            SignalBus.Get<HamburgerMenuAppearedSignal>().Invoke();
    }
}
