using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Engine.Boards;
using Nelvora.Game.HoleGame.Look;

namespace Nelvora.Game.HoleGame.Floor;

/// <summary>Islets and small things in the water, so that a floor isn't alone on the screen. The same floor always has the same ones.</summary>
public static class SeaScenery
{
    /// <summary>The distance from the floor up to which there are things, in cells.</summary>
    private const int Farthest = 4;

    /// <summary>How far things are moved out of the middle of their cells.</summary>
    private const float Aside = 0.9f;

    /// <summary>Tall things this close to the shore would hide the hole there, or seem to stand on the land.</summary>
    private const float OffShore = 1.2f;

    public static void Lay(SceneObject surface, ModularSurfaceData floor, HoleGameSurfaceMaterialsConfig? materials)
    {
        var (layout, random, swimming) =
            (new ModularSurfaceViewData(selectedCells: null, floor), new SubtractiveRandom(floor.AddonsSeed), new List<SceneObject>());
        foreach (var (cell, isIslet) in Places(floor))
        {
            var isGrown = !isIslet && random.Next(5) < 2;
            var thing = isIslet ? MakeIslet(materials, random) : isGrown ? MakeGrownRock(materials) : MakeFloater(materials?.Id, random);
            thing.Transform.LocalPosition = layout.PositionOf(cell)
                + (isGrown ? FromLand(floor, layout, cell) * OffShore : new Vector3(Shift(random), 0, Shift(random)));
            surface.Add(thing);
            if (!isIslet && !isGrown)
                swimming.Add(thing);
        }
        surface.Add(new SeaLife(swimming));
    }

    /// <summary>Chooses cells that are neither on the land nor in the way of a platform. An islet also needs free water all around.</summary>
    public static List<(Coordinates2Int Cell, bool IsIslet)> Places(ModularSurfaceData floor)
    {
        HashSet<Coordinates2Int> taken =
        [
            .. floor.SelectedCells ?? [],
            .. (floor.SurfacesBlockers ?? []).Where(group => group.Type == ModularSurfaceType.MovingPlatform)
                .SelectMany(group => group.SelectedCells ?? []),
        ];
        var around = from cell in taken
                     from x in Enumerable.Range(cell.X - Farthest, 2 * Farthest + 1)
                     from y in Enumerable.Range(cell.Y - Farthest, 2 * Farthest + 1)
                     select new Coordinates2Int(x, y);
        var free = new SubtractiveRandom(floor.AddonsSeed).Shuffle(around.Distinct().Where(cell => !taken.Contains(cell)));
        bool HasRoom(Coordinates2Int cell) => !taken.Any(land => Math.Abs(land.X - cell.X) <= 1 && Math.Abs(land.Y - cell.Y) <= 1);
        var chosen = new List<(Coordinates2Int Cell, bool IsIslet)>();
        foreach (var (isIslet, apart) in ((bool, float)[])[(true, 3), (false, 2)])
        {
            foreach (var cell in free)
            {
                if (chosen.TrueForAll(other => other.Cell.Distance(cell) >= apart) && (!isIslet || HasRoom(cell)))
                    chosen.Add((cell, isIslet));
            }
        }
        return chosen;
    }

    /// <summary>Returns the direction away from the land, or zero in a strait, where a thing stays in the middle.</summary>
    private static Vector3 FromLand(ModularSurfaceData floor, ModularSurfaceViewData layout, Coordinates2Int cell)
    {
        var way = Vector3.Zero;
        foreach (var land in floor.SelectedCells ?? [])
        {
            if (Math.Abs(land.X - cell.X) <= 1 && Math.Abs(land.Y - cell.Y) <= 1)
                way += layout.PositionOf(cell) - layout.PositionOf(land);
        }
        return way.Length() > 1 ? Vector3.Normalize(way) : Vector3.Zero;
    }

    private static float Shift(SubtractiveRandom random) => ((float)random.NextDouble() * 2 - 1) * Aside;

    private static SceneObject MakeIslet(HoleGameSurfaceMaterialsConfig? materials, SubtractiveRandom random)
    {
        var (islet, plants) = (new SceneObject("islet"), SeaShapes.PlantsOf(materials?.Id));
        var number = random.Next(plants.Length);
        islet.Add(FloorModels.Islet(2.3f + 0.3f * number, materials));
        islet.Add(Draw($"plants {materials?.Id} {number}", plants[number], isGround: false));
        return islet;
    }

    /// <summary>Creates a rock with a plant, small enough to lie beside the land.</summary>
    private static SceneObject MakeGrownRock(HoleGameSurfaceMaterialsConfig? materials)
    {
        var rock = new SceneObject("grown rock");
        // Paving wouldn't look like a rock.
        rock.Add(FloorModels.Islet(1.75f, materials?.Id == "plaza" ? null : materials));
        rock.Add(Draw($"plant {materials?.Id}", SeaShapes.PlantOf(materials?.Id), isGround: false));
        return rock;
    }

    private static SceneObject MakeFloater(string? floor, SubtractiveRandom random)
    {
        var floaters = SeaShapes.FloatersOf(floor);
        var number = random.Next(floaters.Length);
        return new SceneObject("floater").With(Draw($"floater {floor} {number}", floaters[number], isGround: true));
    }

    private static BoardMesh Draw(string shape, Action<MeshBuilder> make, bool isGround)
    {
        var board = GameHost.Current.Part<BoardRenderer>();
        if (!board.HasShape(shape))
        {
            var builder = new MeshBuilder();
            make(builder);
            board.AddShape(shape, builder.Build(), isGround, hasShade: false);
        }
        return new BoardMesh { Shape = shape };
    }
}
