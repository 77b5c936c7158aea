using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Look;

namespace Nelvora.Game.HoleGame.Floor;

/// <summary>Finds the uppermost of a level's grounds at a place.</summary>
internal sealed class LaidGrounds(ModularSurfaceData? floor)
{
    private static readonly string[] Waters = ["sea", "pond"];

    private readonly List<(string Name, Vector2 Place, float Turn, Vector2[] Outline)> _grounds =
    [
        .. from rug in floor?.Rugs ?? []
           let points = rug.Points.Chunk(2).Select(static pair => new Vector2(pair[0], pair[1])).ToList()
           let outline = LaidRugs.OutlineOf(rug.Name, [.. points.Select(point => point - points[0])], new Vector2(rug.Width, rug.Length), 0)
           where outline != null
           select (LaidRugs.GroundOf(rug, floor!), points[0], float.DegreesToRadians(rug.Turn), outline),
    ];

    /// <summary>Returns true if a thing with that look swims at that place, instead of standing on the water.</summary>
    public bool IsAfloat(HoleGameItemCachedConfig? look, Vector3 place) => look?.Afloat != null && place.Y < 0.1f && IsWater(place);

    /// <summary>Returns the edges of all grounds with this name. Where two of them meet, there is none.</summary>
    public IEnumerable<(Vector2 From, Vector2 To)> EdgesOf(string name)
    {
        const float beside = 0.05f;
        var grounds = _grounds.Where(ground => ground.Name == name).ToList();
        foreach (var ground in grounds)
        {
            var turn = Matrix3x2.CreateRotation(-ground.Turn);
            var outline = Array.ConvertAll(ground.Outline, point => ground.Place + Vector2.Transform(point, turn));
            foreach (var (from, to) in outline.Zip(outline.Skip(1).Append(outline[0])))
            {
                var (middle, way) = ((from + to) / 2, Vector2.Normalize(to - from) * beside);
                var aside = new Vector2(-way.Y, way.X);
                if (from != to && !(grounds.Exists(other => Holds(other, middle + aside)) && grounds.Exists(other => Holds(other, middle - aside))))
                    yield return (from, to);
            }
        }
    }

    private bool IsWater(Vector3 place) => Waters.Contains(NameAt(place));

    /// <summary>Returns the ground's name, or null where the floor itself is bare.</summary>
    public string? NameAt(Vector3 place) => _grounds.FindLast(ground => Holds(ground, new Vector2(place.X, place.Z))).Name;

    private static bool Holds((string Name, Vector2 Place, float Turn, Vector2[] Outline) ground, Vector2 place) =>
        Polygons.Holds(ground.Outline, Vector2.Transform(place - ground.Place, Matrix3x2.CreateRotation(ground.Turn)));
}
