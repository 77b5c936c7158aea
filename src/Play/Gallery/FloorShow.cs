/*
 * Shows a small floor in one of three materials, with mud, ice, a gate, a belt, a chest and a
 * moving platform on it. Each makes a sample per material. OnWake creates the configuration and
 * the view, lays the surface that Data describes, starts the belts and then points the board's
 * camera at the result. CreateFloor and StartBelts are public and need no FloorShow.
 */
using Modules.HoleGame.Runtime.Blockers;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.ModularSurface;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Views;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.Screens.Samples;
using Newtonsoft.Json.Linq;

namespace Nelvora.Game.HoleGame.Floor;

/// <summary>A floor with one of each thing that can be on it.</summary>
public sealed class FloorShow(string material) : Component
{
    [Sample]
    public static IEnumerable<Sample> Each() =>
        ((string[])["grass", "sand", "plaza"]).Select(
            material => new Sample($"floor_{material}", () => new SceneObject("floor").With(new FloorShow(material))));

    /// <summary>There is no running level, so gates and chests don't react.</summary>
    public static HoleGameModularSurfaceView CreateFloor(IHoleGameConfiguration configuration)
    {
        var floor = new HoleGameModularSurfaceView(
            new HoleGameSurfaceDecalsView(), new HoleGameSurfaceAddonsView(), new HoleGameGoalBlockerViewsHandler());
        floor.Inject(configuration, IdleService.Of<IRunningLevel>());
        return floor;
    }

    /// <summary>
    /// Takes only the groups of type ConveyorBelt and passes over the others. The data must have a
    /// list of blockers, even an empty one.
    /// </summary>
    public static void StartBelts(HoleGameModularSurfaceView floor, ModularSurfaceData data)
    {
        foreach (var belt in data.SurfacesBlockers!.Where(group => group.Type == ModularSurfaceType.ConveyorBelt))
            HoleGameConveyorBeltController.SetUp(HoleGameConveyorBeltController.ProcessConveyorBeltData(belt, new ConveyorBeltConfig().Speed), floor);
    }

    protected override void OnWake()
    {
        var configuration = HoleGameContent.CreateConfiguration(new EditorLogger());
        // The data names its material only by id, so the configuration has to know it before
        // SetSurface is called.
        configuration.AddRemoteSurfaceMaterial(new HoleGameRemoteSurfaceMaterialData(FloorMaterials.Find(material)));
        var floor = CreateFloor(configuration);
        SceneObject.Add(floor);
        var data = Data();
        floor.SetSurface(null, 0, data, Vector3.Zero);
        StartBelts(floor, data);
        var board = GameHost.Current.Part<BoardRenderer>();
        // The centre depends on the cells, so it is read after SetSurface.
        board.Camera.Target = floor.GetSurfaceCenter();
        board.Camera.Width = 38;
        board.SetHole(new Vector3(0, 0, -3), 1.7f);
    }

    protected override void OnEnable() => GameHost.Current.Part<BoardRenderer>().ShowFor(this);
    protected override void OnDisable() => GameHost.Current.Part<BoardRenderer>().HideFor(this);

    private ModularSurfaceData Data()
    {
        // Starts with 5 by 13 cells, 65 in all. Taking out one inside, one at a corner and one at
        // an edge leaves 62, and the two strips outside the sides bring it to 66, so that the
        // outline has many kinds of corners.
        var cells = Cells((28, 24, 32, 36));
        cells.RemoveAll(cell => cell is { X: 30, Y: 33 } or { X: 28, Y: 24 } or { X: 28, Y: 30 });
        cells.AddRange(Cells((33, 26, 33, 27), (27, 33, 27, 34)));
        // Takes out the whole row, 5 cells, which leaves 61. The moving platform below has exactly
        // this row as its cells, so the two must change together.
        cells.RemoveAll(cell => cell.Y == 31);
        return new ModularSurfaceData
        {
            Rows = ModularSurfaceConst.Rows,
            Columns = ModularSurfaceConst.Columns,
            MaterialSurfaceId = material,
            IsRounded = true,
            AddonsSeed = 5,
            SelectedCells = cells,
            Decals = new ModularSurfaceDecalsData { Seed = 3 },
            SurfacesBlockers =
            [
                Group(ModularSurfaceType.Mud, (28, 25, 29, 26)),
                Group(ModularSurfaceType.Ice, (31, 25, 32, 27)),
                Group(ModularSurfaceType.Gate, (28, 29, 29, 29)),
                Group(ModularSurfaceType.ConveyorBelt, (32, 32, 32, 35)),
                Group(ModularSurfaceType.Chest, (29, 35, 29, 35)),
                new()
                {
                    Type = ModularSurfaceType.MovingPlatform,
                    SelectedCells = Cells((28, 31, 32, 31)),
                    AdditionalData = new JObject { ["displayCells"] = JToken.FromObject(Cells((30, 31, 31, 31))) },
                },
            ],
        };
    }

    private static ModularSurfaceSelectedData Group(ModularSurfaceType type, params (int, int, int, int)[] parts) =>
        new() { Type = type, SelectedCells = Cells(parts) };

    /// <summary>
    /// Both ends of a part are included, hence the + 1: (28, 25, 29, 26) gives the four cells (28,
    /// 25), (28, 26), (29, 25) and (29, 26). Parts that overlap give a cell twice, and a right end
    /// more than one below the left one makes Range throw.
    /// </summary>
    private static List<Coordinates2Int> Cells(params (int Left, int Near, int Right, int Far)[] parts) =>
    [
        .. from part in parts
           from x in Enumerable.Range(part.Left, part.Right - part.Left + 1)
           from y in Enumerable.Range(part.Near, part.Far - part.Near + 1)
           select new Coordinates2Int(x, y),
    ];
}
