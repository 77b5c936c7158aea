using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Modules.HoleGame.Runtime.ModularSurface.Data;

/// <summary>The floor of a level: which cells there are, and what lies over them.</summary>
public sealed class ModularSurfaceData
{
    [JsonProperty("rows")]
    public int Rows { get; set; }

    [JsonProperty("columns")]
    public int Columns { get; set; }

    [JsonProperty("material_surface_id")]
    public string? MaterialSurfaceId { get; set; }

    /// <summary>Without them the level has a floor of one piece.</summary>
    [JsonProperty("selected_cells")]
    public List<Coordinates2Int>? SelectedCells { get; set; }

    [JsonProperty("is_rounded")]
    public bool IsRounded { get; set; }

    [JsonProperty("addons_seed")]
    public int AddonsSeed { get; set; }

    /// <summary>Grounds that the designer has laid; without them the seed strews some.</summary>
    [JsonProperty("rugs")]
    public List<LaidRug>? Rugs { get; set; }

    [JsonProperty("decals")]
    public ModularSurfaceDecalsData? Decals { get; set; }

    [JsonProperty("surfaces_blockers")]
    public List<ModularSurfaceSelectedData>? SurfacesBlockers { get; set; }

    public bool IsInRange(Coordinates2Int cell) => cell.X >= 0 && cell.X < Columns && cell.Y >= 0 && cell.Y < Rows;

    /// <summary>A square of grass in the middle of the grid.</summary>
    public static ModularSurfaceData Default()
    {
        const int half = 5, rows = ModularSurfaceConst.Rows, columns = ModularSurfaceConst.Columns;
        return new ModularSurfaceData
        {
            Rows = rows,
            Columns = columns,
            MaterialSurfaceId = "grass",
            Decals = new ModularSurfaceDecalsData(),
            SurfacesBlockers = [],
            SelectedCells =
            [
                .. from x in Enumerable.Range(rows / 2 - half, 2 * half + 1)
                   from y in Enumerable.Range(columns / 2 - half, 2 * half + 1)
                   select new Coordinates2Int(x, y),
            ],
        };
    }
}

/// <summary>Cells of one kind that belong together: a field of mud, one gate, the way of one platform.</summary>
public sealed class ModularSurfaceSelectedData
{
    [JsonProperty("type")]
    public ModularSurfaceType Type { get; set; }

    [JsonProperty("selected_cells")]
    public List<Coordinates2Int>? SelectedCells { get; set; }

    [JsonProperty("group_id")]
    public int GroupId { get; set; }

    [JsonProperty("theme_id")]
    public string? ThemeId { get; set; }

    /// <summary>By the text of a cell.</summary>
    [JsonProperty("item_sub_theme_id")]
    public Dictionary<string, string>? ItemSubThemeId { get; set; }

    /// <summary>Data for one kind of floor, such as a belt's direction.</summary>
    [JsonProperty("additional_data")]
    public JToken? AdditionalData { get; set => field = value is { Type: JTokenType.Null } ? null : value; }

    public string GetItemSubThemeId(Coordinates2Int position) => ItemSubThemeId?.GetValueOrDefault(position.ConvertToString()) ?? "";
}

/// <summary>Painted ground around a point, or along a line of several. All lengths are the board's own, not cells.</summary>
public sealed class LaidRug
{
    [JsonProperty("name")]
    public string Name { get; set; } = "";

    /// <summary>x and z by turns.</summary>
    [JsonProperty("points")]
    public float[] Points { get; set; } = [];

    [JsonProperty("width")]
    public float Width { get; set; }

    [JsonProperty("length")]
    public float Length { get; set; }

    [JsonProperty("turn")]
    public float Turn { get; set; }
}

public sealed class ModularSurfaceDecalsData
{
    [JsonProperty("seed")]
    public int Seed { get; set; }

    [JsonProperty("items")]
    public List<ModularSurfaceDecalItemData>? Items { get; set; } = [];
}

public sealed class ModularSurfaceDecalItemData
{
    [JsonProperty("name")]
    public string? Name { get; set; }

    /// <summary>The share of the floor that is covered, in percent.</summary>
    [JsonProperty("coverage_percentage")]
    public float CoveragePercentage { get; set; }
}
