/*
 * Builds the strip at the top of the lobby and gives the other half of the class its parts to
 * switch. The constructor lays out lives, coins and the settings button, hangs the badges below,
 * and attaches the animator that moves the strip. ShowParts then turns each part on or off
 * whenever a new visibility is assigned, and the position methods tell flying rewards where to
 * land.
 */
using Modules.UI.Settings.Scripts;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Lobby.Tutorials.Flows;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Widgets;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Currencies;

public sealed partial class CurrencyVisualizerContainer
{
    private readonly CoinVisualizer coinVisualizer = new(402);
    private readonly LifeSystemDataVisualizer lifeSystemDataVisualizer = new(320);
    private readonly SettingsScreenOpenButton settingsScreenOpenButton;
    private readonly CurrencyVisualizerContainerAnimator animator;
    private readonly SceneObject iconContainerView;
    private readonly CanvasGroup parentCanvasGroup;

    [Template("CurrencyPanel")]
    public CurrencyVisualizerContainer()
    {
        SceneObject strip;
        // Created here and not in a field initializer like the counters, but still before Screen,
        // which lays it out.
        settingsScreenOpenButton = new(SettingsScreenOpenButton.Location.Lobby, 118);
        Screen(
            strip = PageStrip.Lay(lifeSystemDataVisualizer.Whole, coinVisualizer, settingsScreenOpenButton)
                .Add(iconContainerView = IconPlaces.TopBadges().Top(600)))
            .With(animator = new CurrencyVisualizerContainerAnimator(strip))
            .With(this);
        // Belongs to the whole view, so MakeInteractable and MakeNotInteractable reach all of its
        // parts at once.
        parentCanvasGroup = SceneObject.Add(new CanvasGroup());
        foreach (var lesson in (string[])[TutorialIdMap.InviteFriends, TutorialIdMap.InvitePartnerFtueStep1])
            settingsScreenOpenButton.SceneObject.Add(new TutorialObject(lesson, settingsScreenOpenButton.SceneObject.Get<Button>()));
        // The album has its name and its own buttons up there.
        minMaxPositionDefault = (2, 2);
    }

    /// <summary>The target of flying coins. Also valid while the strip is hidden.</summary>
    public Vector3 GetCoinPosition() => animator.AtRest(coinVisualizer.coinImage);
    /// <summary>
    /// Like the coins' position, it is worked out for the strip at rest, so hearts can set off
    /// before the strip has come down.
    /// </summary>
    public Vector3 GetHeartPosition() => animator.AtRest(lifeSystemDataVisualizer.heartImage);

    public Movement ActivateDisplayMode() => animator.ActivateDisplayMode();
    public Movement ActivatePassiveMode() => animator.ActivatePassiveMode();

    /// <summary>
    /// Called by the setter of CurrencyPanelVisibility. The counters go through Activate and
    /// Deactivate because they also have to start or stop refreshing their numbers; the badges need
    /// only be shown or hidden.
    /// </summary>
    private void ShowParts(CurrencyPanelVisibility visibility)
    {
        Choose(visibility.ShowSettings, settingsScreenOpenButton.Activate, settingsScreenOpenButton.Deactivate);
        Choose(visibility.ShowCoin, coinVisualizer.Activate, coinVisualizer.Deactivate);
        iconContainerView.Active = visibility.ShowTopBadges;
        Choose(visibility.ShowLife, lifeSystemDataVisualizer.Activate, lifeSystemDataVisualizer.Deactivate);
    }

    private static void Choose(bool isShown, Action show, Action hide) => (isShown ? show : hide)();
}
