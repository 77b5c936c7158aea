/*
 * Makes pools of water or fire that end the game for a piggy that enters them. Initialize reads
 * the type from the id, builds a trigger from the vertices and lays a tiled picture of waves over
 * it. EachFrame slides that picture sideways, while OnEntered marks the piggy, starts its lose
 * animation and sends the collision signal. The wave tile is baked into the sprite atlas by type
 * and height.
 */
using System.Diagnostics.CodeAnalysis;
using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Physics;
using Nelvora.Features.SaveThePiggy.Flatland;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Data;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Signals;
using Quillfen.Nelvora.SaveThePiggy.Runtime.View.Characters;
using SkiaSharp;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.View.Environment;

public enum HazardType
{
    Water = 0,
    Fire = 1,
    Unknown = 2,
}

/// <summary>Water or fire: no place for piggies, nor for bees.</summary>
public sealed class SaveThePiggyHazardView : GameView, IEachFrame
{
    private const float TileWidth = 240, Bleed = 4, Speed = 0.25f;

    /// <summary>
    /// As a trigger it lets bodies in and reports them through Entered, instead of holding them up.
    /// </summary>
    private readonly FlatBody _body = new() { Kind = BodyKind.Static, Layer = FlatLayers.DrawBlocker, IsTrigger = true };
    /// <summary>
    /// Null until Initialize has succeeded; EachFrame does nothing until then.
    /// </summary>
    private Image? _surface;

    public SaveThePiggyHazardView()
    {
        var root = Group(0, 0);
        root.Add(_body);
        root.With(this);
    }

    public HazardType Type { get; private set; }

    public static bool IsHazard([NotNullWhen(true)] ElementData? element) => DetermineHazardType(element?.Id ?? "") != HazardType.Unknown;

    /// <summary>
    /// Water is tried first, so an id with both "water" and "lava" is water.
    /// </summary>
    public static HazardType DetermineHazardType(string id) =>
        SaveThePiggyGroundView.Has(id, "water")
            ? HazardType.Water : SaveThePiggyGroundView.Has(id, "fire", "lava") ? HazardType.Fire : HazardType.Unknown;

    public void Initialize(ElementData data)
    {
        Type = DetermineHazardType(data.Id ?? "");
        if (data.Vertices is not { Count: >= 3 } vertices)
        {
            Log.Warning($"[SaveThePiggyHazardView] Invalid vertices for hazard {data.Id} - need at least 3 vertices");
            SceneObject.Active = false;
            return;
        }
        SceneObject.Name = $"Hazard_{Type}_{data.Id}";
        var bounds = SaveThePiggyViewUtils.CalculateBounds(vertices);
        _body.AddPolygon(vertices.Select(vertex => vertex - bounds.Center));
        _body.Place = bounds.Center;
        // Below that lies its basin.
        var hidden = MathF.Max(HoveringLand.BasinDepth * SaveThePiggyStageCamera.Height - bounds.Min.Y, 0) / StageArt.Scale;
        // Takes the part hidden below the basin off the height and moves the picture up by half of
        // it, so that the surface stays where it was. A height of 4 with 1 hidden becomes 3, moved
        // by 0.5: the top stays at 2, the bottom rises from -2 to -1. The trigger keeps its full
        // outline.
        var size = bounds.Size / StageArt.Scale - new Vector2(0, hidden);
        var picture = Group(size.X, size.Y).At(0, hidden / 2);
        _surface = picture.Add(new Image { Sprite = SurfaceOf(Type, MathF.Round(size.Y)), Mode = ImageMode.Tiled });
        SceneObject.Add(StageArt.Art(picture));
    }

    /// <summary>
    /// Only the fraction of a tile counts, since the picture repeats: at a time of 5 the offset is
    /// 1.25, which becomes 0.25.
    /// </summary>
    public void EachFrame() => _surface?.TileOffset = new Vector2((float)(GameHost.Current.Clock.Now * Speed % 1), 0);

    protected override void OnWake()
    {
        SceneObject.Tag = FlatTags.Hazard;
        _body.Entered += OnEntered;
    }

    private void OnEntered(FlatBody other)
    {
        if (other.SceneObject.Tag != FlatTags.Player)
            return;
        var piggy = other.SceneObject.GetInParents<SaveThePiggyPiggyView>();
        // Set before the animation starts, so that it is already known there. Fire sets it to
        // false.
        piggy?.IsWet = Type == HazardType.Water;
        piggy?.TriggerLoseAnimation(LoseReason.HazardContact);
        SignalBus.Get<SaveThePiggyPiggyCollisionSignal>().Invoke(LoseReason.HazardContact);
    }

    /// <summary>
    /// The drawing depends on type and height, so both belong in the name. The height comes in
    /// rounded, which lets pools of nearly equal height share a name.
    /// </summary>
    private static Sprite SurfaceOf(HazardType type, float height) =>
        GameHost.Current.Part<SpriteAtlas>().Bake($"stage{type} {height}", new Vector2(TileWidth, height), Bleed, default, canvas =>
        {
            if (type == HazardType.Fire)
                DrawWaves(canvas, height, "FFF07A", "FF9A1C", "E2361C");
            else
                DrawWaves(canvas, height, "D9F7FF", "4FB4F5", "1F6FD0");
        });

    /// <summary>
    /// The tile repeats: its right edge continues at its left one. The waves stick out a little on both sides, so that no seam shows.
    /// </summary>
    private static void DrawWaves(SKCanvas canvas, float height, string foam, string top, string bottom)
    {
        // The 240 in both paths is TileWidth and the 4 is Bleed; they must change together. The
        // heights at 0 and 240 must also match, here 30 and in front 42.
        using var back = Paints.Path($"M-4 32 L0 30 Q60 -8 120 22 T240 30 L244 28 V{height + Bleed} H-4Z");
        canvas.Shape(back, Paints.Plain(Color.Hex(foam)));
        // The same wave, 12 lower, so that a band of foam stays visible above it.
        using var front = Paints.Path($"M-4 44 L0 42 Q60 4 120 34 T240 42 L244 40 V{height + Bleed} H-4Z");
        canvas.Shape(front, Paints.Down(20, height, Color.Hex(top).Fade(0.93f), Color.Hex(bottom)));
        canvas.Oval(70, 78, 70, 13, Paints.Plain(Color.White.Fade(0.35f)));
        canvas.Oval(172, 108, 46, 10, Paints.Plain(Color.White.Fade(0.22f)));
    }
}
