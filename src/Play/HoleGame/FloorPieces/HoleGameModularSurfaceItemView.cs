using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Engine;
using Nelvora.Game.HoleGame.Floor;

namespace Modules.HoleGame.Runtime.ModularSurface.View;

/// <summary>Which material belongs into which slot of a renderer.</summary>
public sealed record HoleGameSurfaceMaterialView(List<SurfaceMaterialType> Types, PieceRenderer? SurfaceRenderer);

/// <summary>One piece of a modular floor.</summary>
public class HoleGameModularSurfaceItemView : Component
{
    public const float BorderDisableThreshold = 0.01f;

    private PointContainer? _pointContainer;

    public List<HoleGameSurfaceMaterialView> SurfaceMaterialsView { get; init; } = [];

    /// <summary>The renderer whose size counts as the piece's size.</summary>
    public PieceRenderer? SurfaceRenderer { get; init; }
    public List<HoleGameSurfaceBordersView> CollidersBorders { get; init; } = [];
    public ModularSurfaceItemConfigType Type { get; private set; }
    public int GroupId { get; private set; }
    public Coordinates2Int Coordinates { get; private set; }
    public int Angle { get; private set; }
    public Bounds SurfaceBounds => SurfaceRenderer?.Bounds ?? default;

    public virtual void Initialize(
        ModularSurfaceItemConfigType type, HoleGameSurfaceMaterialsConfig? surfaceMaterialsConfig,
        int angle, Coordinates2Int coordinates, int groupId)
    {
        Type = type;
        GroupId = groupId;
        Angle = angle;
        SetSurfaceMaterial(surfaceMaterialsConfig, angle);
        Coordinates = coordinates;
        _pointContainer = SceneObject.Get<PointContainer>();
        EnableAllBorder();
        foreach (var trigger in SceneObject.GetAllInChildren<HoleGameModularSurfaceTrigger>())
            trigger.Coordinates = coordinates;
    }

    /// <summary>Slots for which the floor has no material keep the model's own.</summary>
    public void SetSurfaceMaterial(HoleGameSurfaceMaterialsConfig? config, int angle)
    {
        if (config?.Materials == null)
            return;
        foreach (var (types, renderer) in SurfaceMaterialsView)
        {
            if (renderer == null)
                continue;
            var materials = renderer.Materials;
            for (var slot = 0; slot < materials.Length && slot < types.Count; slot++)
                materials[slot] = config.GetMaterial(types[slot], angle) ?? materials[slot];
            renderer.Materials = materials;
        }
    }

    public bool IsPointInSurface(Vector3 point) => _pointContainer?.IsPointInPolygon(point) == true;

    /// <summary>Directions are the world's: a turned piece has its own sides elsewhere.</summary>
    public HoleGameSurfaceBordersView? GetBorderView(Direction direction) =>
        CollidersBorders.Find(border => (int)border.Direction == ((int)direction + Angle) % 360);

    /// <summary>Makes a side's wall thinner, or opens it.</summary>
    public void SetBorderScale(Direction direction, float ratio)
    {
        if (GetBorderView(direction) is not { } border)
            return;
        border.SetActive(ratio > BorderDisableThreshold);
        if (ratio > BorderDisableThreshold)
            border.SetScaleZ(ratio);
    }

    public void EnableBorder(Direction direction) => GetBorderView(direction)?.SetActive(true);
    public void DisableBorders(Direction direction) => GetBorderView(direction)?.SetActive(false);
    public void EnableAllBorder() => CollidersBorders.ForEach(border => border.SetActive(true));
    public void ResetScale() => CollidersBorders.ForEach(border => border.SetScaleZ(1));
}

/// <summary>A chest on the floor. Its contents come out at the spawn point.</summary>
public sealed class HoleGameChestItemView : HoleGameModularSurfaceItemView
{
    public SceneObject? spawnPoint { get; init; }
    public Transform? SpawnPoint => spawnPoint?.Transform;
}
