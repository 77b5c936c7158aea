/*
 * Wraps the body of one item and switches it between rest and simulation. It starts kinematic;
 * WakeNear makes it dynamic and puts it on the caller's list, and Pull, called each step while it
 * is awake, draws it down and returns it to rest once it is calm. The body's Tag points back here,
 * so the hole's filter can read Size.
 */
using System.Numerics;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Nelvora.Engine.Physics;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Floor;

namespace Nelvora.Game.HoleGame.Composing;

/// <summary>One thing of a trial: it rests until the hole comes near.</summary>
internal sealed class TrialItem
{
    private readonly Body _body;
    /// <summary>
    /// Seconds in a row that it has hardly moved, far from the hole.
    /// </summary>
    private float _restless;

    public TrialItem(PhysicsWorld world, HoleGameRemoteItemData item, HoleGameLevelDataElement element)
    {
        (Id, Size) = (item.Id!, item.ItemConfig!.MinHoleSize);
        // The amount is read from the name of the enum value: two characters are cut and the rest
        // must be a whole number, or Parse throws.
        Xp = item.ItemConfig.XpGrantCapability.Enabled ? int.Parse(item.ItemConfig.XpGrantCapability.XpGrantClass.ToString()[2..]) : 0;
        IsBomb = item.ItemConfig.BlockerCapability is { Enabled: true, BlockerType: HoleGameBlockerType.Bomb };
        _body = world.CreateBody(BodyKind.Kinematic);
        foreach (var part in item.CachedConfig!.Colliders!)
        {
            var collider = part.CreateCollider(item.CachedConfig.LocalScale);
            collider.Layer = BoardLayers.HoleGameProp;
            _body.Add(collider);
        }
        (_body.Position, _body.Rotation, _body.Tag) = (element.Coordinates, Angles.Turn(element.Rotation), this);
    }

    public string Id { get; }
    public int Size { get; }
    public int Xp { get; }
    public bool IsBomb { get; }
    public Vector3 Place => _body.Position;
    public bool IsCalm { get; private set; }

    public void WakeNear(Vector3 hole, float reach, List<TrialItem> awake)
    {
        // Skipping dynamic bodies keeps an item from being listed twice. Only the horizontal
        // distance to its centre counts, with 1 unit to spare.
        if (_body.Kind == BodyKind.Dynamic || Vector2.Distance(new(Place.X, Place.Z), new(hole.X, hole.Z)) > reach + 1)
            return;
        (_body.Kind, IsCalm, _restless) = (BodyKind.Dynamic, false, 0);
        awake.Add(this);
    }

    /// <summary>Returns the height of its top.</summary>
    public float Pull(Vector3 hole, float radius, float strength, float seconds)
    {
        var box = _body.WorldBounds;
        // Distance on the floor from the hole's centre to the nearest edge of the item's box, or 0
        // when the centre is under it. With radius 2, strength 30 and an edge 0.5 away, the pull
        // is 22.5.
        var away = Vector3.Distance(hole, Vector3.Clamp(hole, box.Min with { Y = 0 }, box.Max with { Y = 0 }));
        if (away < radius)
            _body.AddForce(new Vector3(0, -strength * (1 - away / radius), 0), ForceMode.Acceleration);
        // The speed is squared, so the limit is 0.02 units per second. Any faster step, or one
        // near the hole, starts the count again.
        _restless = _body.Velocity.LengthSquared() < 0.0004f && away > radius * 1.5f ? _restless + seconds : 0;
        IsCalm = _restless > 0.5f;
        // Besides ending the simulation of this body, this lets WakeNear accept it again.
        if (IsCalm)
            _body.Kind = BodyKind.Kinematic;
        return box.Max.Y;
    }

    public void Remove() => _body.Remove();
}
