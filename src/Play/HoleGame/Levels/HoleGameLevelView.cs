using System.Numerics;
using Modules.HoleGame.Runtime.Data;
using Nelvora.Core.Signals;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Signals;

namespace Modules.HoleGame.Runtime.View;

/// <summary>The running level as it is seen: floor, hole and items.</summary>
public sealed partial class HoleGameLevelView : GameView
{
    private const float FallenDepth = -0.1f;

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
            var place = PlayerView.StreakItemSpawnLocation;
            var isOverWater = SurfaceView.ModularSurfaceView is { IsModular: true } surface && !surface.IsValidPosition(place);
            return isOverWater ? PlayerView.VisualHolder.Transform.Position with { Y = place.Y } : place;
        }
    }

    [Inject]
    public void Construct(IHoleGameConfiguration configuration) => _configuration = configuration;

    public void SetJoystickActive(bool active) => PlayerView.SetJoystickActive(active);

    /// <summary>Returns true if everything that the goals still ask for is already falling into the hole.</summary>
    public bool AreLastGoalsFalling(HoleGameLevelState level)
    {
        if (IsDestroyed || level is not { IsBonusLevel: false, Goals: { Count: > 0 } goals })
            return false;
        var falling = PlayerView.InRangeItemIndices
            .Where(index => !level.Items[index].Consumed && ItemsView.HasItem(index) && ItemsView.GetItemBounds(index).Min.Y < FallenDepth)
            .CountBy(index => level.Items[index].Id).ToDictionary();
        return goals.All(goal => goal.Value.Value <= falling.GetValueOrDefault(goal.Key));
    }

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
        ItemsView.UnloadLevel();
        PlayerView.UnloadLevel();
        SurfaceView.ModularSurfaceView.ClearSurface();
    }
}
