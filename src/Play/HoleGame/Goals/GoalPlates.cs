using System.Numerics;
using Modules.HoleGame.Runtime.View;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Look;

namespace Nelvora.Game.HoleGame.Goals;

/// <summary>A golden plate with a white rim below each of the last goals, until it falls. Where things lie together, their plates are one.</summary>
internal sealed class GoalPlates(IHoleGameItemsView items) : Component, IEachFrame
{
    private const string Shape = "goal plate";
    private const float Margin = 1.35f, SecondsToGrow = 0.12f, Gone = 0.05f;

    /// <summary>Of the hole's radius: small things are drawn larger.</summary>
    private const float Smallest = 0.42f;

    private sealed class Plate
    {
        public readonly BoardMesh Mesh = new() { Shape = GoalPlates.Shape, IsAwake = true, Enabled = false };
        public Vector3 Place;
        public float Size;
    }

    private readonly Dictionary<int, Plate> _plates = [];
    private readonly HashSet<int> _wanted = [];

    public void LayBelow(IReadOnlyCollection<int> wanted)
    {
        _wanted.Clear();
        _wanted.UnionWith(wanted);
        foreach (var index in wanted)
        {
            if (!_plates.ContainsKey(index))
                SceneObject.Add(new SceneObject("plate").With((_plates[index] = new Plate()).Mesh));
        }
    }

    public void EachFrame()
    {
        var board = GameHost.Current.Part<BoardRenderer>();
        var step = 1 - MathF.Exp(-GameHost.Current.Clock.Delta / SecondsToGrow);
        foreach (var (index, plate) in _plates)
        {
            // Over the highest rugs, but never over what lies flat.
            var size = 0f;
            if (_wanted.Contains(index) && items.GetSpawnedItem(index) is { Consumed: false, RendererBounds: var box } && box.Center.Y > 0)
                (plate.Place, size) = (box.Center with { Y = MathF.Min(WarningLight.Height, box.Center.Y) }, MathF.Max(MathF.Max(box.Extents.X, box.Extents.Z), Smallest * board.HoleRadius) * Margin);
            plate.Size += (size - plate.Size) * step;
            plate.Mesh.Enabled = plate.Size > Gone;
            plate.Mesh.Transform.SetWorldMatrix(Matrix4x4.CreateScale(plate.Size, 1, plate.Size) * Matrix4x4.CreateTranslation(plate.Place));
            if (plate.Mesh.Enabled || _wanted.Contains(index))
                continue;
            plate.Mesh.SceneObject.Destroy();
            _plates.Remove(index);
        }
    }

    protected override void OnWake()
    {
        var board = GameHost.Current.Part<BoardRenderer>();
        if (!board.HasShape(Shape))
            board.AddShape(Shape, Build(), isGround: true);
    }

    /// <summary>Each ring lies a little higher than the one around it, on every plate: so no rim crosses another plate.</summary>
    private static MeshData Build()
    {
        var builder = new MeshBuilder();
        foreach (var (height, radius, color) in ((float, float, string)[])[(0, 1, "B36A12"), (0.005f, 0.95f, "FFFFFF"), (0.01f, 0.8f, "FFC42E"), (0.015f, 0.66f, "FFE27A")])
            builder.At(0, height, 0).Flat(MeshBuilder.Circle(radius, 32), Paint.Ground(Engine.Color.Hex(color), GroundPattern.Plain));
        return builder.Build();
    }
}
