/*
 * Connects the floor, the hole, the items and the camera to the signals that start and unload a
 * level. While the view is enabled, the board renderer shows it, and a started level is passed on
 * to the three parts in the order of their needs. The configuration is injected and must be there
 * before a level starts, since the items receive it.
 */
using Modules.HoleGame.Runtime.Data;
using Nelvora.Engine.Boards;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Signals;

namespace Modules.HoleGame.Runtime.View;

/// <summary>The running level as it is seen: floor, hole and items.</summary>
public sealed partial class HoleGameLevelView : GameView
{
    private IHoleGameConfiguration _configuration = null!;

    public required IHoleGameItemsView ItemsView { get; init; }
    public required IHoleGamePlayerView PlayerView { get; init; }
    public required HoleGameSurfaceHolderView SurfaceView { get; init; }
    public required BoardCamera Camera { get; init; }

    /// <summary>The place for gifts of a streak: in front of the hole, but never over the water.</summary>
    public Vector3 StreakItemSpawnLocation
    {
        get
        {
            // Only a modular surface is asked whether the place is valid; on other surfaces it is
            // used as it is. Over water, the gift moves to the hole's own position but keeps the
            // height of the intended place.
            var place = PlayerView.StreakItemSpawnLocation;
            var isOverWater = SurfaceView.ModularSurfaceView is { IsModular: true } surface && !surface.IsValidPosition(place);
            return isOverWater ? PlayerView.VisualHolder.Transform.Position with { Y = place.Y } : place;
        }
    }

    [Inject]
    public void Construct(IHoleGameConfiguration configuration) => _configuration = configuration;

    public void SetJoystickActive(bool active) => PlayerView.SetJoystickActive(active);

    protected override void OnEnable()
    {
        GameHost.Current.Part<BoardRenderer>().ShowFor(this);
        Listen<HoleGameLevelStartedSignal>(OnLevelStarted);
        Listen<HoleGameLevelUnloadSignal>(OnLevelUnloaded);
    }

    protected override void OnDisable()
    {
        GameHost.Current.Part<BoardRenderer>().HideFor(this);
    }

    /// <summary>The hole needs the floor, and the items need the hole.</summary>
    private void OnLevelStarted(HoleGameLevelState levelState)
    {
        SurfaceView.StartLevel(levelState, Camera);
        PlayerView.StartLevel(levelState);
        ItemsView.StartLevel(levelState, _configuration, Camera);
    }

    private void OnLevelUnloaded()
    {
        // Unloads in the reverse order of the start: the items go before the hole, and the hole
        // before the floor.
        ItemsView.UnloadLevel();
        PlayerView.UnloadLevel();
        SurfaceView.ModularSurfaceView.ClearSurface();
    }
}
