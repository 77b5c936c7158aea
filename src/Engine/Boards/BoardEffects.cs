using System.Numerics;
using System.Runtime.InteropServices;
using Nelvora.Engine.Particles;

namespace Nelvora.Engine.Boards;

/// <summary>A handful of bits that fly apart: lengths in units of the board, speeds per second.</summary>
public sealed record BoardBurst(int Count, params Color[] Colors)
{
    public Span Life { get; init; } = (0.35f, 0.6f);
    public Span Size { get; init; } = (0.08f, 0.16f);

    /// <summary>Along the ground, and upwards.</summary>
    public Span Outwards { get; init; } = (1, 2.5f);
    public Span Upwards { get; init; } = (2, 4);
    public float Gravity { get; init; } = 9;

    /// <summary>The diameter of the ring on which the pieces start.</summary>
    public float Radius { get; init; }

    /// <summary>If true, the pieces form a closed ring instead of flying in random directions.</summary>
    public bool IsEven { get; init; }

    /// <summary>Dust is soft and grows, chips are sharp and shrink.</summary>
    public bool IsSoft { get; init; }

    /// <summary>Sharp, with four rays.</summary>
    public bool IsStar { get; init; }
}

/// <summary>Short effects on the board: chips, dust and trails.</summary>
public sealed class BoardEffects
{
    private const int Most = 400;

    private struct Bit
    {
        public Vector3 Place, Speed;
        public float Age, Life, Size;
        public Color Color;
        public BoardBurst Kind;
    }

    private readonly List<Bit> _bits = [];
    private readonly List<BoardTrail> _trails = [];
    private readonly List<Instance> _puffs = [];
    private readonly List<MeshVertex> _ribbons = [];

    public bool IsEmpty => _bits.Count == 0 && _trails.Count == 0;

    public void Burst(Vector3 place, BoardBurst kind, float scale = 1)
    {
        var random = Random.Shared;
        for (var i = 0; i < kind.Count && _bits.Count < Most; i++)
        {
            var (sin, cos) = MathF.SinCos((i + (kind.IsEven ? 0 : random.NextSingle())) * MathF.Tau / kind.Count);
            var way = new Vector3(sin, 0, cos);
            _bits.Add(new Bit
            {
                Place = place + way * (kind.Radius * scale),
                Speed = (way * kind.Outwards.Pick(random) + Vector3.UnitY * kind.Upwards.Pick(random)) * scale,
                Life = kind.Life.Pick(random),
                // Pieces from a large thing fly further, but cover no more of the screen.
                Size = kind.Size.Pick(random) * MathF.Sqrt(scale),
                Color = kind.Colors[random.Next(kind.Colors.Length)],
                Kind = kind,
            });
        }
    }

    /// <summary>Follows the object that carries it until it is ended.</summary>
    public BoardTrail AddTrail(Color color, float width, float seconds = 0.4f)
    {
        var trail = new BoardTrail(color, width, seconds);
        _trails.Add(trail);
        return trail;
    }

    public void Clear()
    {
        _bits.Clear();
        _trails.Clear();
    }

    internal void Advance(float seconds)
    {
        for (var i = _bits.Count - 1; i >= 0; i--)
        {
            ref var bit = ref CollectionsMarshal.AsSpan(_bits)[i];
            bit.Age += seconds;
            bit.Speed.Y -= bit.Kind.Gravity * seconds;
            bit.Place += bit.Speed * seconds;
            if (bit.Age < bit.Life)
                continue;
            _bits[i] = _bits[^1];
            _bits.RemoveAt(_bits.Count - 1);
        }
        for (var i = _trails.Count - 1; i >= 0; i--)
        {
            if (!_trails[i].Advance(seconds))
                _trails.RemoveAt(i);
        }
    }

    /// <summary>Spots, turned to the camera.</summary>
    internal ReadOnlySpan<Instance> Puffs(bool areSoft, bool areStars, BoardCamera camera)
    {
        _puffs.Clear();
        var facing = Matrix4x4.CreateFromQuaternion(Scenes.Angles.Turn(new Vector3(camera.Pitch - 90, camera.Yaw, 0)));
        foreach (ref var bit in CollectionsMarshal.AsSpan(_bits))
        {
            if (bit.Kind.IsSoft != areSoft || bit.Kind.IsStar != areStars)
                continue;
            var share = bit.Age / bit.Life;
            var size = bit.Size * (areSoft ? 0.6f + 0.9f * share : MathF.Min((1 - share) * 3, 1));
            var alpha = areSoft ? 0.6f * (1 - share) : 1;
            // Moved towards the camera by its size, or half of it would be below the ground.
            var place = bit.Place - camera.Forward * size;
            _puffs.Add(new Instance(Matrix4x4.CreateScale(size) * facing * Matrix4x4.CreateTranslation(place), bit.Color with { A = alpha }));
        }
        return CollectionsMarshal.AsSpan(_puffs);
    }

    internal ReadOnlySpan<MeshVertex> Ribbons(Vector3 eye)
    {
        _ribbons.Clear();
        foreach (var trail in _trails)
            trail.AddTo(_ribbons, eye);
        return CollectionsMarshal.AsSpan(_ribbons);
    }
}
