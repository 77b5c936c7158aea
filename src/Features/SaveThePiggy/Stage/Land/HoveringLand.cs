using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.SaveThePiggy.Runtime.View.Drawing;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.View.Environment;

/// <summary>A stage's land hovers over the clouds: whatever reaches down to the frame's edge ends in round rock instead.</summary>
internal static class HoveringLand
{
    /// <summary>Above the frame's lower edge, at its sides and in its middle.</summary>
    private const float SideEnd = 0.4f, MiddleEnd = 0.23f;
    private const int Steps = 40;

    /// <summary>The depth of water and fire, from the frame's middle.</summary>
    public const float BasinDepth = -0.69f;

    private const float Shore = 0.3f, Overlap = 0.08f;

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

    /// <summary>The strip of grass that can be seen behind figures standing on it.</summary>
    public static SceneObject Meadow(List<Vector2> vertices)
    {
        const float height = 74, beyond = 40;
        var width = MathF.Round(SaveThePiggyViewUtils.GetWidth(vertices) / StageArt.Scale) + beyond;
        var meadow = Group(width, height);
        meadow.Add(new Image
        {
            Sprite = GameHost.Current.Part<SpriteAtlas>().Bake($"stageMeadow {width}", new(width, height), 4, default, canvas =>
            {
                using var ground = Paints.Path(
                    $"M0 {height} C6 {height * 0.4f} 30 6 110 4 Q{width / 2} -4 {width - 110} 4 C{width - 30} 6 {width - 6} {height * 0.4f} {width} {height}Z");
                canvas.Shape(ground, Paints.Down(0, height, Color.Hex("C8F58A"), Color.Hex("8FDF55")));
                canvas.Shape(ground, Paints.DownLine(5, 0, height * 0.6f, Color.White.Fade(0.65f), Color.White.Fade(0)));
            }),
        });
        var place = StageArt.Art(meadow.At(0, height / 2));
        place.Transform.LocalPosition = new Vector3((vertices[0] + vertices[1]) / 2, 0);
        place.Transform.LocalAngles = new Vector3(0, 0, SaveThePiggyViewUtils.CalculateRotation(vertices));
        return place;
    }

    /// <summary>Fills an outline with materials. These don't move with the outline, so pieces that touch fit together.</summary>
    public static SceneObject Filled(List<Vector2> outline, params ReadOnlySpan<LandMaterial> materials)
    {
        var land = Group(0, 0);
        foreach (var material in materials)
        {
            if (SaveThePiggyMeshGenerator.GeneratePolygonMesh(outline, new Vector2(material.Size)) is { } mesh)
                land.Add(new MeshGraphic(mesh, material));
        }
        return land;
    }

    /// <summary>
    /// The basin that holds the water between two pieces of land and joins them. It is drawn over the water, which is a plain rectangle.
    /// </summary>
    public static SceneObject Basin(List<Vector2> hazard, SaveThePiggyStageCamera camera)
    {
        var bounds = SaveThePiggyViewUtils.CalculateBounds(hazard);
        var (left, right, top) = (bounds.Min.X, bounds.Max.X, bounds.Max.Y);
        var floor = Enumerable.Range(0, Steps + 1).Select(step => Floor(step / (float)Steps)).ToList();
        var outline = Cut(
            [
                new(left - Overlap, floor[0].Y), .. floor, new(right + Overlap, floor[^1].Y),
                new(right + Overlap, bounds.Min.Y), new(left - Overlap, bounds.Min.Y)],
            camera);
        return Group(0, 0, Filled(outline, LandMaterials.Soil),
            Rim([new(left, top), .. floor, new(right, top)], isClosed: false, LandMaterials.Rim),
            Rim(outline.Skip(floor.Count + 2), isClosed: false, LandMaterials.Light, LandMaterials.Rim));

        Vector2 Floor(float share)
        {
            var across = -MathF.Cos(share * MathF.PI);
            return new(
                float.Lerp(left, right, (1 + across) / 2),
                float.Lerp(top - Shore, BasinDepth * camera.OrthographicSize, MathF.Pow(1 - across * across, 0.25f)));
        }
    }

    /// <summary>A wall behind each floor, and each basin, with higher ground at both of its sides.</summary>
    public static IEnumerable<SceneObject> Pits(List<ElementData?> elements)
    {
        var parts = elements.OfType<ElementData>().Where(static element => element.Vertices is { Count: > 2 }).ToList();
        var ground = parts.Where(static part => SaveThePiggyGroundView.DetermineElementType(part.Id ?? "") == GroundElementType.Ground)
            .SelectMany(static part => part.Vertices!)
            .ToList();
        foreach (var floor in parts.Where(static part => SaveThePiggyGrassView.IsGrass(part) || SaveThePiggyHazardView.IsHazard(part))
            .Select(static part => part.Vertices!))
        {
            var bounds = SaveThePiggyViewUtils.CalculateBounds(floor);
            var (left, right, bottom, top) = (bounds.Min.X, bounds.Max.X, bounds.Max.Y - Shore, MathF.Min(TopAt(bounds.Min.X), TopAt(bounds.Max.X)));
            if (top > bounds.Max.Y + Shore)
                yield return Group(0, 0,
                    Filled([new(left, bottom), new(right, bottom), new(right, top), new(left, top)], LandMaterials.Wall),
                    Rim([new(left, top), new(right, top)], isClosed: false, LandMaterials.FarGrass));
        }

        float TopAt(float side) =>
            ground.Where(corner => MathF.Abs(corner.X - side) < Overlap).Select(static corner => corner.Y).DefaultIfEmpty(float.MinValue).Max();
    }

    /// <summary>The lower side of the land, on which the clouds shine.</summary>
    public static SceneObject Underside(List<Vector2> outline, SaveThePiggyStageCamera camera) =>
        Rim(outline.Where(corner => corner.Y < (SideEnd - 1) * camera.OrthographicSize + Overlap), isClosed: false, LandMaterials.Light);

    public static SceneObject Rim(IEnumerable<Vector2> outline, bool isClosed, params LineCoat[] coats)
    {
        var (art, rim) = (StageArt.Art(), new LineGraphic(coats) { IsClosed = isClosed });
        rim.Points.AddRange(outline.Select(static corner => corner / StageArt.Scale));
        art.Add(rim);
        return art;
    }

    /// <summary>The tree to which a branch belongs. It is beside the frame, and only visible in a wide window.</summary>
    public static SceneObject TreeOf(Vector2 branch)
    {
        var side = MathF.Sign(branch.X);
        var tree = Group(660, 2180).At(side * 416, -470);
        tree.Transform.LocalScale = new Vector3(-side, 1, 1);
        tree.Add(new Image { Sprite = Picture("stageTree") });
        var place = StageArt.Art(tree);
        place.Transform.LocalPosition = new Vector3(branch, 0);
        return place;
    }

    /// <summary>Far below, with its shadow. The meadows behind it end in them.</summary>
    public static SceneObject Clouds()
    {
        const float height = 900, top = -650;
        var clouds = Group(0, 0);
        foreach (var place in Enumerable.Range(-Painting.Neighbours, 2 * Painting.Neighbours + 1))
            clouds.Add(
                Layer(Picture("stageClouds"), CanvasRenderer.DesignWidth + 2, height).At(place * CanvasRenderer.DesignWidth, top - height / 2));
        return StageArt.Art(clouds, GroundShadow(980, "5B2E86").At(0, -1010));
    }

    private static Vector2 End(float x, SaveThePiggyStageCamera camera)
    {
        var side = MathF.Abs(x) / camera.HalfWidth;
        var depth = MathF.Pow(MathF.Max(1 - MathF.Pow(side, 3), 0), 0.75f);
        var ragged = 0.011f * MathF.Sin(x * 2.3f + 0.6f) + 0.006f * MathF.Sin(x * 5.1f);
        return new Vector2(x, camera.OrthographicSize * (-1 + float.Lerp(SideEnd, MiddleEnd, depth) + ragged * depth));
    }
}
