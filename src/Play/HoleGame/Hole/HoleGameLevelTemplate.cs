/*
 * Builds the object tree of a level in code, under a template name. Create first makes the views
 * and connects them with each other, then hangs them under one root object, which it returns.
 */
using Modules.HoleGame.Runtime.Blockers;
using Modules.HoleGame.Runtime.ModularSurface;
using Modules.HoleGame.Runtime.View;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Views;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.HoleGame.Goals;

namespace Nelvora.Game.HoleGame.Hole;

/// <summary>Puts together the objects that every level needs.</summary>
public static class HoleGameLevelTemplate
{
    /// <summary>The depth of the lowest border, below the shaft through which items fall.</summary>
    private const float Deepest = 25;

    [Template("HoleGameLevelView")]
    public static SceneObject Create()
    {
        var camera = GameHost.Current.Part<BoardRenderer>().Camera;
        var items = new HoleGameItemsView { ShrinkScaleDuration = 0.15f, WaveShrinkSpeed = 3, WaveUpForce = 2 };
        var floor = new HoleGameModularSurfaceView(
            new HoleGameSurfaceDecalsView(), new HoleGameSurfaceAddonsView(), new HoleGameGoalBlockerViewsHandler());
        var (hole, surface) = (new HoleGamePlayerView(items, camera), new HoleGameSurfaceHolderView(floor));
        // The hole takes the items in its constructor, so the items can only learn of the hole
        // afterwards. The surface is set here, too, before any of them joins the tree.
        items.PlayerView = hole;
        items.SurfaceView = surface;
        var level = new SceneObject("level");
        // The floor and its surface holder share one object, while the hole brings its own.
        level.Add(With("floor", floor, surface)).Add(hole.SceneObject).Add(With("items", items)).Add(HoleGameLowerBoundHandler.Create(Deepest));
        level.Add(new LastGoals(items));
        // Needs the very instances connected above, or the level would steer views that aren't in
        // its tree.
        level.Add(new HoleGameLevelView { ItemsView = items, PlayerView = hole, SurfaceView = surface, Camera = camera });
        return level;
    }

    private static SceneObject With(string name, params ReadOnlySpan<Component> components)
    {
        var holder = new SceneObject(name);
        foreach (var component in components)
            holder.Add(component);
        return holder;
    }
}
