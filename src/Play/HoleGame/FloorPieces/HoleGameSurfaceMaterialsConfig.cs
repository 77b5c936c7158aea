using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Engine.Boards;

namespace Nelvora.Game.HoleGame.Floor;

public enum SurfaceMaterialType { TopSurface = 0, SideSurface = 1, Water = 2, Mud = 3, Ice = 4 }

public enum SurfaceAddonType { Bottom = 0, Top = 1 }

/// <summary>The look of a floor: its surfaces, and what is strewn over it.</summary>
public sealed class HoleGameSurfaceMaterialsConfig
{
    private Dictionary<SurfaceMaterialType, Dictionary<int, BoardMaterial>>? _materialAnglesCache;

    public int UVRotation;
    public string? Id;
    public DecalSheet? DecalTexturesAtlas;
    public List<HoleGameSurfaceMaterialAndType>? Materials;
    public List<HoleGameSurfaceAddons>? Addons;
    public List<HoleGameSurfaceDecalItem>? Decals;

    public void GenerateMaterialAnglesCache()
    {
        _materialAnglesCache = [];
        foreach (var entry in Materials ?? [])
        {
            var byAngle = _materialAnglesCache[entry.Type] = [];
            for (var angle = 0; angle < 360 && entry.Material != null; angle += 90)
            {
                var turned = new BoardMaterial(entry.Material);
                turned.SetFloat("_UVRotation", angle);
                byAngle.Add(angle, turned);
            }
        }
    }

    /// <summary>Returns the material for a piece that is turned by a quarter, a half or three quarters, or null for other angles.</summary>
    public BoardMaterial? GetMaterial(SurfaceMaterialType type, int angle)
    {
        if (_materialAnglesCache == null)
            GenerateMaterialAnglesCache();
        return _materialAnglesCache!.GetValueOrDefault(type)?.GetValueOrDefault(angle);
    }
}

public sealed record HoleGameSurfaceMaterialAndType(SurfaceMaterialType Type, BoardMaterial? Material);

/// <summary>Things that stand or lie on a share of the pieces; the rest gets the default one, if there is one.</summary>
public sealed class HoleGameSurfaceAddons
{
    private Dictionary<ModularSurfaceItemConfigType, HoleGameSurfaceAddonAndType>? _itemsCache;

    public SurfaceAddonType AddonType;
    public List<HoleGameSurfaceAddonAndType> Items = [];
    public bool HideAddonsOnCautionLines;
    public int CoveragePercentage = 20;

    public HoleGameSurfaceAddonAndType? this[ModularSurfaceItemConfigType type] =>
        (_itemsCache ??= Items.ToDictionary(item => item.ItemType)).GetValueOrDefault(type);
}

public sealed record HoleGameSurfaceAddonAndType(ModularSurfaceItemConfigType ItemType)
{
    public List<AddonTemplate>? AddonsTemplates { get; init; }
    public AddonTemplate? DefaultAddonTemplate { get; init; }
}

public sealed record AddonTemplate(string Name, Func<SceneObject> Make);

public sealed record HoleGameSurfaceDecalItem(string Name, HoleGameDecalDrawConfig VisualConfig)
{
    /// <summary>How much of the floor is covered, in percent.</summary>
    public float CoveragePercentage { get; init; } = 20;
}

/// <summary>Which part of the sheet a decal shows.</summary>
public readonly record struct HoleGameDecalDrawConfig(Vector2 UvOffset, Vector2 UvScale);

/// <summary>Flat marks side by side, as many in a row as in a column. They are drawn, not painted: each is a mesh of its own.</summary>
public sealed class DecalSheet(string name, int side, params Action<MeshBuilder>[] marks)
{
    /// <summary>
    /// Returns the shape's name for the mark in a part of the sheet, from 0 to 1 each way. Adds the shape to the board if it isn't there yet.
    /// </summary>
    public string ShapeAt(BoardRenderer board, Vector4 scaleAndOffset)
    {
        var place = (int)MathF.Round(scaleAndOffset.W * side) * side + (int)MathF.Round(scaleAndOffset.Z * side);
        var mark = marks[Math.Clamp(place, 0, marks.Length - 1)];
        var shape = $"{name} {place}";
        if (board.HasShape(shape))
            return shape;
        var builder = new MeshBuilder();
        mark(builder);
        board.AddShape(shape, builder.Build(), isGround: true);
        return shape;
    }

    public HoleGameDecalDrawConfig Cut(int mark) => new(new Vector2(mark % side, mark / side) / side, new Vector2(1f / side));
}
