using System.Numerics;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.SaveThePiggy.Runtime.View.Drawing;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.View.Environment;

/// <summary>A stage's land hovers over the meadows: whatever reaches down to the frame's edge ends in round rock instead.</summary>
internal static class HoveringLand
{
    /// <summary>Above the frame's lower edge, at its sides and in its middle.</summary>
    private const float SideEnd = 0.4f, MiddleEnd = 0.23f;
    private const int Steps = 40;

    /// <summary>So deep are water and fire, seen from the frame's middle.</summary>
    public const float BasinTop = -0.69f;

    public static List<Vector2> Cut(List<Vector2> vertices, SaveThePiggyStageCamera camera)
    {
        var cut = new List<Vector2>();
        for (var i = 0; i < vertices.Count; i++)
        {
            var (here, next) = (Within(vertices[i]), Within(vertices[(i + 1) % vertices.Count]));
            if (!IsBelow(here))
                cut.Add(here);
            else if (IsBelow(next))
                cut.AddRange(Enumerable.Range(0, Steps + 1).Select(step => End(float.Lerp(here.X, next.X, step / (float)Steps), camera)));
        }
        return cut;

        bool IsBelow(Vector2 vertex) => vertex.Y < -camera.OrthographicSize;
        Vector2 Within(Vector2 vertex) => vertex with { X = Math.Clamp(vertex.X, -camera.HalfWidth, camera.HalfWidth) };
    }

    /// <summary>What is seen of a strip of grass behind those who stand on it.</summary>
    public static SceneObject Meadow(List<Vector2> vertices)
    {
        const float height = 74, beyond = 40;
        var width = MathF.Round(SaveThePiggyViewUtils.GetWidth(vertices) / StageArt.Scale) + beyond;
        var meadow = Group(width, height);
        meadow.Add(new Image
        {
            Sprite = GameHost.Current.Part<SpriteAtlas>().Bake($"stageMeadow {width}", new(width, height), 4, default, canvas =>
            {
                using var ground = Paints.Path($"M0 {height} C6 {height * 0.4f} 30 6 110 4 Q{width / 2} -4 {width - 110} 4 C{width - 30} 6 {width - 6} {height * 0.4f} {width} {height}Z");
                canvas.Shape(ground, Paints.Down(0, height, Color.Hex("C8F58A"), Color.Hex("8FDF55")));
                canvas.Shape(ground, Paints.DownLine(5, 0, height * 0.6f, Color.White.Fade(0.65f), Color.White.Fade(0)));
            }),
        });
        var place = StageArt.Art(meadow.At(0, height / 2));
        place.Transform.LocalPosition = new Vector3((vertices[0] + vertices[1]) / 2, 0);
        place.Transform.LocalAngles = new Vector3(0, 0, SaveThePiggyViewUtils.CalculateRotation(vertices));
        return place;
    }

    /// <summary>The same depth has the same colour all over the stage.</summary>
    public static SceneObject Depth(List<Vector2> corners, Vector2 center, SaveThePiggyStageCamera camera)
    {
        var shade = Group(0, 0);
        shade.Transform.LocalPosition = new Vector3(-center, 0);
        if (SaveThePiggyMeshGenerator.GeneratePolygonMesh(corners.ConvertAll(corner => corner + center), new Vector2(2 * camera.OrthographicSize)) is { } mesh)
            shade.Add(new MeshGraphic(mesh, LandMaterials.Depth));
        return shade;
    }

    /// <summary>What holds the water between two pieces of land, and joins them.</summary>
    public static SceneObject Basin(List<Vector2> hazard, SaveThePiggyStageCamera camera)
    {
        const float overlap = 0.08f;
        var (bounds, top) = (SaveThePiggyViewUtils.CalculateBounds(hazard), BasinTop * camera.OrthographicSize);
        var (left, right) = (bounds.Min.X - overlap, bounds.Max.X + overlap);
        var outline = Cut([new(left, top), new(right, top), new(right, bounds.Min.Y), new(left, bounds.Min.Y)], camera);
        var basin = Group(0, 0);
        if (SaveThePiggyMeshGenerator.GeneratePolygonMesh(outline, new Vector2(2)) is { } mesh)
            basin.Add(new MeshGraphic(mesh, LandMaterials.Earth));
        var (art, rim) = (StageArt.Art(), new LineGraphic(new LineCoat(12, LandMaterials.Rim)));
        rim.Points.AddRange(outline.Skip(2).Select(static corner => corner / StageArt.Scale));
        art.Add(rim);
        return basin.Add(Depth(outline, default, camera)).Add(art);
    }

    /// <summary>Where a branch comes from: beside the frame, where only a wide window shows it.</summary>
    public static SceneObject TreeOf(Vector2 branch)
    {
        var side = MathF.Sign(branch.X);
        var tree = Group(660, 2100).At(side * 416, -430);
        tree.Transform.LocalScale = new Vector3(-side, 1, 1);
        tree.Add(new Image { Sprite = Picture("stageTree") });
        var place = StageArt.Art(tree);
        place.Transform.LocalPosition = new Vector3(branch, 0);
        return place;
    }

    /// <summary>On the meadows far below.</summary>
    public static SceneObject Shadow() => StageArt.Art(GroundShadow(980, "5B2E86").At(0, -1010));

    private static Vector2 End(float x, SaveThePiggyStageCamera camera)
    {
        var side = MathF.Abs(x) / camera.HalfWidth;
        var depth = MathF.Pow(MathF.Max(1 - MathF.Pow(side, 3), 0), 0.75f);
        var ragged = 0.011f * MathF.Sin(x * 2.3f + 0.6f) + 0.006f * MathF.Sin(x * 5.1f);
        return new Vector2(x, camera.OrthographicSize * (-1 + float.Lerp(SideEnd, MiddleEnd, depth) + ragged * depth));
    }
}
