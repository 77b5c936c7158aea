/*
 * Draws a level from its stored file as a still picture, without starting the game's controllers.
 * OnWake reads the layout, fills a configuration with the surface and items it uses, lays the
 * floor, and then goes through the elements, each of which becomes a mesh or, in the late view,
 * perhaps a print on the ground. A grid is laid over it when a plan was given to measure by. Frame
 * comes last, because it fits the camera to the finished floor.
 */
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.ModularSurface;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.Serialization;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Storage;
using Nelvora.Engine.Views;
using Nelvora.Game.HoleGame.Cameras;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Composing;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.HoleGame.Hole;
using Nelvora.Game.Screens.Samples;
using Newtonsoft.Json;

namespace Nelvora.Game.HoleGame.Levels;

/// <summary>
/// Shows a level to its designer: the whole map, with columns and rows if wanted; or what is left when only the large things are;
/// or the level as the player first sees it.
/// </summary>
public sealed class LevelShow(int number, bool isMap, LevelPlan? measured = null, bool isLate = false) : Component
{
    /// <summary>
    /// In the late view, items of a smaller size than this count as eaten: size 2 is gone, size 3
    /// still stands.
    /// </summary>
    private const int Large = 3;

    /// <summary>
    /// Each numbered level gets four views, the daily ones only a map. Daily names count from one
    /// but the days from zero, so "map_daily_01" shows the level numbered FirstDaily itself.
    /// </summary>
    [Sample]
    public static IEnumerable<Sample> Each() => Enumerable.Range(1, LevelPlans.All.Count).SelectMany(ViewsOf)
        .Concat(Enumerable.Range(0, LevelPlans.Daily.Count).Select(day => Show($"map_daily_{day + 1:00}", LevelBook.FirstDaily + day, isMap: true)));

    /// <summary>
    /// Only the grid view is given a plan, as only the plan knows the rows of letters that the grid
    /// has to match.
    /// </summary>
    private static Sample[] ViewsOf(int number) =>
    [
        Show($"map_{number:00}", number, isMap: true),
        Show($"late_{number:00}", number, isMap: true, isLate: true),
        Show($"start_{number:00}", number, isMap: false),
        Show($"grid_{number:00}", number, isMap: true, LevelPlans.All[number - 1]),
    ];

    private static Sample Show(string name, int number, bool isMap, LevelPlan? measured = null, bool isLate = false) =>
        new(name, () => new SceneObject("level").With(new LevelShow(number, isMap, measured, isLate)));

    protected override void OnWake()
    {
        var host = GameHost.Current;
        var (logger, content) = (new EditorLogger(), new ItemContentProvider(host));
        var file = Path.Combine(host.Part<GameFolders>().Content, "levels", LevelBook.FileOf(number));
        var level = (HoleGameBoardLayoutData)new HoleGameLayoutDataSerializer(logger, 1, 2)
            .Deserialize(number, JsonConvert.DeserializeObject<HoleGameLevelData>(File.ReadAllText(file)));
        // Stops with the file's name if it holds another kind of level, instead of failing later
        // on a null.
        var layout = level.HoleGameLayout ?? throw new InvalidDataException($"{file} is no level");
        var configuration = HoleGameContent.CreateConfiguration(logger);
        configuration.AddRemoteSurfaceMaterial(ItemContentProvider.FindSurface(layout.ModularSurfaceData!.MaterialSurfaceId!)!);
        // The loop over the elements below takes each look from this configuration without a check
        // for null, so each item on the board has to be listed in UsedItems.
        foreach (var id in layout.UsedItems)
            configuration.TryAddRemoteItem(content.FindItem(id));
        var floor = FloorShow.CreateFloor(configuration);
        SceneObject.Add(floor);
        floor.SetSurface(layout.SurfaceId, layout.SurfaceRotation, layout.ModularSurfaceData, layout.SpawnPosition);
        floor.ClearMarks(layout.Elements.Select(static element => element.Position));
        FloorShow.StartBelts(floor, layout.ModularSurfaceData);
        var grounds = new LaidGrounds(layout.ModularSurfaceData);
        var prints = new Prints(host.Part<BoardRenderer>().Prints, grounds, layout.ModularSurfaceData, [
            .. layout.Elements.Select(static element => (element.ItemId, element.Position))]);
        // Stays empty unless the view is a late one, so the other views show each element as an
        // item.
        HashSet<string> eaten = [.. content.Items.Where(item => isLate && item.Size < Large).Select(static item => item.Id)];
        for (var i = 0; i < layout.Elements.Count; i++)
        {
            var (element, look) = (layout.Elements[i], configuration.GetCachedConfig(layout.Elements[i].ItemId)!);
            // The print takes the item's size times the element's own scale, so it matches what
            // would have stood there.
            if (eaten.Contains(element.ItemId))
                prints.Leave(element.ItemId, element.Position, look.Bounds.Size * element.Scale, i);
            else
                Show(element, look, i, layout.Elements, grounds);
        }
        // Rows may differ in length, so the longest decides the number of columns. The grid starts
        // at the position of the plan's corner cell.
        if (measured is { Rows: var rows })
        {
            var first = new ModularSurfaceViewData(selectedCells: null, layout.ModularSurfaceData).PositionOf(LevelComposer.CornerOf(rows));
            SceneObject.Add(LevelGrid.Build(first, rows.Max(static row => row.Length), rows.Length));
        }
        Frame(host.Part<BoardRenderer>(), floor, layout);
    }


    protected override void OnEnable() => GameHost.Current.Part<BoardRenderer>().ShowFor(this);
    protected override void OnDisable() => GameHost.Current.Part<BoardRenderer>().HideFor(this);

    /// <summary>
    /// Sets the hole, wider in the late view, and then aims the camera either at the whole map or
    /// as at the start of play.
    /// </summary>
    private void Frame(BoardRenderer board, HoleGameModularSurfaceView floor, HoleGameLevelLayout layout)
    {
        board.SetHole(layout.SpawnPosition, isLate ? 3.8f : 1.63f);
        if (isMap)
        {
            var size = floor.SurfaceBounds.Size;
            board.Camera.Target = floor.SurfaceBounds.Center with { Y = 0 };
            // Seen at a slant, the board is less high than long.
            var screen = GameHost.Current.Window?.Size ?? new Vector2(450, 975);
            // Takes the larger of two needs: the map's width, and its depth turned into a width by
            // the screen's shape. On a screen of 450 by 975, a floor 10 wide and 20 deep needs
            // 11.5 for the one and about 9.4 for the other, so 11.5 wins. A grid adds 12 percent,
            // since its numbers stand outside the map.
            board.Camera.Width = MathF.Max(size.X * 1.15f, size.Z * 1.02f * screen.X / screen.Y) * (measured == null ? 1 : 1.12f);
            return;
        }
        // The same zoom goes into choosing the target and into the distance from it, so the two
        // have to change together.
        var zoom = HoleGamePlayerView.StartZoomForIntroAnimation;
        var target = CameraTarget.PlaceOn(
            floor.SurfaceBounds, new Shores(floor.GetGround()), layout.SpawnPosition, HoleGamePlayerView.BaseHoleRadius, zoom);
        board.Camera.LookFrom(target + CameraFollow.UsualOffset * zoom, target);
    }

    /// <summary>
    /// The index chooses among an item's meshes and tints, so equal items vary but look the same
    /// each time the level is shown. Tints repeat: with three of them, element 4 gets tint 1.
    /// </summary>
    private void Show(
        HoleGameLevelLayoutElement element, HoleGameItemCachedConfig look,
        int index, List<HoleGameLevelLayoutElement> all, LaidGrounds grounds)
    {
        var item = new SceneObject(element.ItemId);
        item.Transform.LocalPosition = element.Position;
        item.Transform.LocalAngles = element.Rotation;
        item.Transform.LocalScale = look.LocalScale * element.Scale;
        var tints = look.LoadedMaterials![0].Paints;
        // Compared with the places of all elements of the same item, this one included. An item
        // that is afloat uses its afloat mesh, whether it is a crown or not.
        var isCrown = look.IsCrown(element.Position, all.Where(other => other.ItemId == element.ItemId).Select(static other => other.Position));
        item.Add(new BoardMesh
        {
            Shape = grounds.IsAfloat(look, element.Position) ? look.Afloat : look.MeshOf(index, isCrown),
            Tint = tints[index % tints.Count].Color,
            IsLoose = true,
        });
        SceneObject.Add(item);
    }
}
