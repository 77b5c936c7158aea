/*
 * Plays a level by simulating touch input. For gathers the running level's objects, and Play
 * presses the screen, then moves the finger every 0.2 seconds until the level is over. Direction
 * picks the next heading from the level state and a way found by TrialMap, or leaves the choice to
 * Wander if a random source was given.
 */
using System.Numerics;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.View;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Blockers;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Composing;
using Nelvora.Game.HoleGame.Rules;

namespace Nelvora.Game.Autoplay;

/// <summary>
/// Leads the hole through one level with a finger on the screen: to the nearest goal, or to what makes the hole grow.
/// One that wanders goes wherever it can.
/// </summary>
internal sealed class LevelHand(GameHost host, HoleGameLevelView view, HoleGameLevelState state, TrialMap map, IHoleGameConfiguration catalogue, Random? wandering)
{
    private const float Reach = 90, Thinks = 0.2f;

    private readonly HashSet<string> _bombs = catalogue.GetBombs();
    /// <summary>
    /// Used only when wandering; kept between steps so that the hole holds its course.
    /// </summary>
    private Vector3? _goal;

    /// <summary>Nothing while no level can be played.</summary>
    public static LevelHand? For(GameHost host, Random? wandering = null)
    {
        if (ServiceLocator.Get<IHoleGameController>() is not { CurrentLevelState: { } state, LevelView: { } view, CurrentLevelLayout: { } layout })
            return null;
        var gates = ServiceLocator.Get<IHoleGameGoalBlockersController>()!;
        return new LevelHand(host, view, state, new TrialMap(layout.ModularSurfaceData!, gates.GetGoalBlockerGroupData), ServiceLocator.Get<IHoleGameConfiguration>()!, wandering);
    }

    public Task Play() => Play(static () => LevelManager.Instance is not { levelState: LevelState.InLevel });

    public async Task Play(Func<bool> isOver)
    {
        var touch = host.Part<TouchInput>();
        var middle = (host.Window?.Size ?? new Vector2(450, 975)) * new Vector2(0.5f, 0.35f);
        touch.Press(middle);
        while (!isOver())
        {
            // The direction is at most 1 long, so the finger stays within 90 of the middle. A way
            // of (3, 4) becomes (0.6, 0.8) and moves the finger by (54, 72).
            touch.MoveTo(middle + Direction() * Reach);
            await Wait.Seconds(Thinks);
        }
        touch.Release(middle);
    }

    private Vector2 Direction()
    {
        var (here, size) = (view.PlayerView.PlayerPosition with { Y = 0 }, state.PlayerLevel.Value);
        map.OpenGates();
        if (wandering != null)
            return Wander(here);
        map.Distance = view.PlayerView.HoleRadius + 0.75f;
        // The map lives as long as the hand, so the bombs of the last step have to go before the
        // present ones are added. Both this list and the distance must be set before Toward is
        // asked.
        map.Dangers.Clear();
        map.Dangers.AddRange(state.Items.Values.Where(item => !item.Consumed && _bombs.Contains(item.Id)).Select(PlaceOf));
        // Only items that the hole can already swallow at its present size. Hidden ones are left
        // out here, though hidden bombs still count as dangers above.
        var left = state.Items.Values.Where(item => !item.Consumed && !item.Hidden && !_bombs.Contains(item.Id) && NeededSize(item) <= size).ToList();
        var goals = left.Where(item => state.Goals?.TryGetValue(item.Id, out var open) == true && open.Value > 0).ToList();
        // Other items count only when no open goal is left among the candidates. Twelve at most
        // are tried, which limits the searches for a way in one step.
        foreach (var item in (goals.Count > 0 ? goals : left).OrderBy(item => Vector3.Distance(PlaceOf(item), here)).Take(12))
        {
            if (map.Toward(here, PlaceOf(item), view.PlayerView.HoleRadius * 0.75f) is not { } way)
                continue;
            var direction = new Vector2(way.Place.X - here.X, way.Place.Z - here.Z);
            // Shortened to 1 but never lengthened, so the hole slows down close to the next place
            // instead of overshooting it.
            return direction.Length() > 1 ? Vector2.Normalize(direction) : direction;
        }
        return Vector2.Zero;
    }

    private Vector2 Wander(Vector3 here)
    {
        // Without a goal the distance is 0, so the first call always chooses one. The chance of
        // 0.04 changes the goal about every 25 steps, or 5 seconds, which also frees a hole that
        // is stuck on its way.
        if (Vector3.Distance(here, _goal ?? here) < 0.5f || wandering!.NextSingle() < 0.04f)
        {
            var cells = map.Land.Where(cell => map.IsFree(here, map.PlaceOf(cell))).ToList();
            _goal = cells.Count == 0 ? here : map.PlaceOf(cells[wandering!.Next(cells.Count)]);
        }
        var way = new Vector2(_goal!.Value.X - here.X, _goal.Value.Z - here.Z);
        return way.Length() > 1 ? Vector2.Normalize(way) : way;
    }

    private Vector3 PlaceOf(HoleGameLevelItemState item) => view.ItemsView.GetItemPosition(item.Index) with { Y = 0 };

    /// <summary>
    /// An item without configuration gets the largest number, so it is never chosen as a target.
    /// </summary>
    private int NeededSize(HoleGameLevelItemState item) =>
        catalogue.GetConfig(item.Id) is { } config ? HoleGameItemsUtilities.CalculateItemHoleSize(config, catalogue.ScaleUpMultiplier, item.SpawnScale) : int.MaxValue;
}
