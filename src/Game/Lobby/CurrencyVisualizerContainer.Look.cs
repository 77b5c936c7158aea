/*
 * Lays out the strip of lives, coins and the settings button, and switches each of them on or off.
 * The constructor places the parts and hands the strip to the animator, to which the two movement
 * methods pass their calls. Assigning CurrencyPanelVisibility leads to ShowParts, while the
 * position getters measure the icons anew on each call.
 */
using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens;
using Nelvora.Game.Settings;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby;

public partial class CurrencyVisualizerContainer
{
    private readonly CoinVisualizer coinVisualizer = new(330);
    private readonly LifeSystemDataVisualizer lifeSystemDataVisualizer = new(270);
    private readonly SettingsScreenOpenButton settingsScreenOpenButton;
    private readonly CurrencyVisualizerContainerAnimator animator;

    [Template("CurrencyPanel")]
    public CurrencyVisualizerContainer()
    {
        // The animator must move the strip, not the whole component. Screen's argument assigns it
        // before With creates the animator, so the order within this chain matters.
        SceneObject strip;
        Screen(strip = Group(1085, 150,
            lifeSystemDataVisualizer.Whole.Left(200),
            coinVisualizer.Whole.Left(540),
            settingsScreenOpenButton = new SettingsScreenOpenButton(SettingsScreenOpenButton.Location.Lobby, 118).Right(0))
            .Top(40))
            .With(animator = new CurrencyVisualizerContainerAnimator(strip)).With(this);
    }

    /// <summary>Where what flies in has to land.</summary>
    public Vector3 GetCoinPosition() => MiddleOf(coinVisualizer.coinImage);
    public Vector3 GetHeartPosition() => MiddleOf(lifeSystemDataVisualizer.heartImage);

    public Movement ActivateDisplayMode() => animator.ActivateDisplayMode();
    public Movement ActivatePassiveMode() => animator.ActivatePassiveMode();

    protected virtual void ShowParts(CurrencyPanelVisibility visibility)
    {
        Choose(visibility.ShowLife, lifeSystemDataVisualizer.Activate, lifeSystemDataVisualizer.Deactivate);
        Choose(visibility.ShowCoin, coinVisualizer.Activate, coinVisualizer.Deactivate);
        settingsScreenOpenButton.SceneObject.Active = visibility.ShowSettings;
    }

    private static Vector3 MiddleOf(Transform icon)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        ((RectTransform)icon).GetWorldCorners(corners);
        // Corners 0 and 2 are diagonal opposites, so their mean is the middle: (100, 40) and (160,
        // 100) give (130, 70).
        return (corners[0] + corners[2]) / 2;
    }

    /// <summary>
    /// Both come as delegates, so only the chosen one runs.
    /// </summary>
    private static void Choose(bool isShown, Action show, Action hide) => (isShown ? show : hide)();
}
