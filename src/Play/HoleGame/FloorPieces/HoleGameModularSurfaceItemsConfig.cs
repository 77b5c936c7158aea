/*
 * Finds the function that makes a floor piece, going from the kind of floor to a theme and then to
 * a shape. HoleGameModularSurfaceConfig picks the set for a floor; that set asks the matching
 * theme first and falls back to its own default models. A lookup that finds nothing gives null, so
 * callers must expect null at both levels.
 */
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.ModularSurface.View;

namespace Nelvora.Game.HoleGame.Floor;

/// <summary>How slippery the ground is.</summary>
public sealed record PhysicMaterial(float Friction, float Bounciness = 0);

public sealed record HoleGameModularSurfaceConfig(List<HoleGameModularSurfaceItemsConfig> ItemsConfig)
{
    /// <summary>
    /// With two sets of the same type, the first in the list wins.
    /// </summary>
    public HoleGameModularSurfaceItemsConfig? this[ModularSurfaceType type] => ItemsConfig.Find(set => set.Type == type);
}

/// <summary>The models of one kind of floor.</summary>
public sealed record HoleGameModularSurfaceItemsConfig(ModularSurfaceType Type, List<HoleGameModularSurfaceItemConfig> DefaultItems)
{
    public List<HoleGameModularSurfaceItemsThemeConfig> ThemeItems { get; init; } = [];
    public PhysicMaterial? PhysicMaterial { get; init; }

    /// <summary>Returns a function that creates a piece, or null if there is no model for it.</summary>
    public Func<HoleGameModularSurfaceItemView>? GetModularSurfaceItem(ModularSurfaceItemConfigType type, string? themeId, string? itemSubThemeId)
    {
        // An unknown theme id ends like an empty one: theme is null and the default models are
        // used.
        var theme = string.IsNullOrEmpty(themeId) ? null : ThemeItems.Find(theme => theme.ThemeId == themeId);
        // A null from the theme also leads here. If a cell's sub-theme isn't listed, the theme's
        // own Items are skipped and the floor's default model for the shape is used.
        return theme?.GetModularSurfaceItem(type, itemSubThemeId) ?? DefaultItems.Find(item => item.Type == type)?.SurfaceView;
    }
}

public sealed record HoleGameModularSurfaceItemsThemeConfig(string ThemeId, List<HoleGameModularSurfaceItemConfig> Items)
{
    /// <summary>
    /// Found by sub-theme alone, without the shape. An empty id or "Default" goes to Items instead.
    /// </summary>
    public List<HoleGameModularSurfaceSubThemeItemConfig> SubThemeItems { get; init; } = [];

    /// <summary>A cell's own theme has one model for every shape.</summary>
    public Func<HoleGameModularSurfaceItemView>? GetModularSurfaceItem(ModularSurfaceItemConfigType type, string? itemSubThemeId) =>
        !string.IsNullOrEmpty(itemSubThemeId) && itemSubThemeId != "Default"
            ? SubThemeItems.Find(item => item.SubThemeId == itemSubThemeId)?.SurfaceView
            : Items.Find(item => item.Type == type)?.SurfaceView;
}

public sealed record HoleGameModularSurfaceItemConfig(ModularSurfaceItemConfigType Type, Func<HoleGameModularSurfaceItemView> SurfaceView);

public sealed record HoleGameModularSurfaceSubThemeItemConfig(string SubThemeId, Func<HoleGameModularSurfaceItemView> SurfaceView);
