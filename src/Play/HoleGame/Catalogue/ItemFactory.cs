/*
 * Turns an item's definition into the entry that the catalogue stores: its abilities, pictures,
 * look, collider and weight. Create finds the shape and adds it to the board, lets Configure
 * translate the abilities, and then fills in what depends on the shape's bounds. Carriers get
 * their collider from DeckOf, other items from BodyOf. Collider and centre of mass are given in
 * the mesh's own units, whereas Bounds and the mass already include the definition's scale.
 */
using Modules.HoleGame.Runtime.Data;
using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Nelvora.Game.HoleGame.Look;
using Nelvora.Game.HoleGame.Movers;

namespace Nelvora.Game.HoleGame.Catalogue;

/// <summary>Makes the catalogue's entries, and the bodies of items, from their definitions.</summary>
public sealed class ItemFactory(BoardRenderer board, MovementCatalogue movements)
{
    /// <summary>The height of a cart's rails, between which its load stands.</summary>
    public const float DeckHeight = 0.78f;
    private const float RunnerLength = 0.3f, RunnerHeight = 0.05f, ThumbnailSize = 110;

    /// <summary>Bombs are this many times as heavy; otherwise, things that the magnet attracts would push them into the hole.</summary>
    private const float Unmoved = 100;

    public HoleGameRemoteItemData Create(ItemDefinition definition)
    {
        var look = ItemShapes.Find(definition.Shape ?? definition.Id);
        var shape = look.Id;
        // The board draws portraits by the shape's id, so the shape has to be added before
        // PortraitOf is called.
        look.AddTo(board);
        var box = look.Body.Bounds;
        var tints = definition.Tints?.Select(Color.Hex).ToArray() ?? ItemShapes.Tints;
        var config = Configure(definition);
        config.VisualItemConfig.Effect = MoverEffects.Create(definition, box);
        // Keeps the index within the tints: with three tints, 5 becomes 2. An empty list of tints
        // would make Clamp throw.
        var shown = Math.Clamp(definition.PictureTint, 0, tints.Length - 1);
        config.Thumbnail = board.PortraitOf(shape, tints, shown, ThumbnailSize);
        config.Single = board.PortraitOf(shape, tints[shown], ThumbnailSize);
        // An unscaled box of 1 by 8 by 1 gets a mass of 2, the cube root of 8; at scale 2, it gets
        // 4. An unscaled bomb of that size that isn't a grenade gets 200.
        return new HoleGameRemoteItemData(config, new HoleGameItemCachedConfig
        {
            ItemId = definition.Id,
            LocalScale = new Vector3(definition.Scale),
            LoadedMesh = shape,
            Poses = look.Looks,
            Crown = look.CrownLook,
            Afloat = look.AfloatLook,
            LoadedMaterials = [new BoardMaterial(shape, [.. tints.Select(tint => new Paint(tint))])],
            Colliders = [definition.Carrier ? DeckOf(box) : BodyOf(definition.Body, look)],
            Rigidbody = new HoleGameItemCachedRigidbodyConfig
            {
                Mass = MassOf(box.Size * definition.Scale) * (definition is { Bomb: true, Grenade: false } ? Unmoved : 1),
                // All but balls right themselves like tumbler toys, since few things can be recognised from below.
                AutomaticCenterOfMass = definition.Body == ItemBody.Ball,
                CenterOfMass = box.Center with { Y = box.Min.Y },
            },
            Bounds = new Bounds(box.Center * definition.Scale, box.Size * definition.Scale),
        })
        {
            // The catalogue's error message falls back on this name if the entry has no id.
            Name = definition.Id,
        };
    }

    /// <summary>
    /// Numbers and optional parts switch abilities on: zero seconds, zero experience or no reward
    /// leave them disabled, and without a rule there is no movement capability at all. An Xp of 5
    /// becomes the enum member Xp5; a positive number without such a member makes Enum.Parse throw,
    /// which stops the item from being created.
    /// </summary>
    private HoleGameItemConfig Configure(ItemDefinition item) => new()
    {
        Id = item.Id,
        IsCarrier = item.Carrier,
        MinHoleSize = item.Size,
        VisualItemConfig = new HoleGameVisualItemConfig
        {
            ShouldIgnoreMagnet = item.Bomb || item.Producer || item.Power != 0,
            OnConsumeEffectId = item.Id,
        },
        XpGrantCapability =
            new ItemXpGrantCapability { Enabled = item.Xp > 0, XpGrantClass = item.Xp > 0 ? Enum.Parse<XpGrantClass>($"Xp{item.Xp}") : default },
        GoldenTileCapability = new ItemGoldenTileCapability { Enabled = item.Golden },
        ScaleCapability = new ItemScaleCapability { Enabled = item.Scales },
        TimeCapability = new ItemTimeCapability { Enabled = item.Seconds > 0, TimeIncrease = item.Seconds },
        extraXpCapability = new ItemExtraXpCapability { Enabled = item.ExtraXpSeconds > 0, Duration = item.ExtraXpSeconds },
        BlockerCapability =
            new ItemBlockerCapability { Enabled = item.Bomb, BlockerType = item.Bomb ? HoleGameBlockerType.Bomb : HoleGameBlockerType.None },
        InLevelRewardCapability = new ItemInLevelRewardCapability
        {
            Enabled = item.Reward != null,
            GoalGroupId = item.Reward?.Group,
            DefaultCoinsAmount = item.Reward?.Coins ?? 0,
            Replaceable = item.Reward?.Smaller != null,
            ReplaceWithId = item.Reward?.Smaller,
        },
        MovementCapability = item.Movement is { } rule ? new ItemMovementCapability { Enabled = true, Rules = movements.Find(rule) } : null,
        powerCapability = new ItemPowerCapability { Enabled = item.Power != 0, PowerType = item.Power },
        ProducerCapability = new ItemProducerCapability { Enabled = item.Producer, CanBeProduced = item.Produced, IsGrenade = item.Grenade },
        physicsCapability = new ItemPhysicsCapability(),
    };

    /// <summary>The lower edge is rounded like that of a sledge, so that the body doesn't catch on the next piece of floor.</summary>
    private static HoleGameItemCachedColliderConfig DeckOf(Bounds box)
    {
        // Takes three points for each of the four lower corners: one pulled inwards, one just
        // above the corner, and one at deck height. For a box of 2 by 1 by 4 centred over the
        // origin with its bottom at 0, the corner (1, 0, 2) gives (0.7, 0, 1.7), (1, 0.05, 2) and
        // (1, 0.78, 2).
        var corners =
            from x in (int[])[-1, 1]
            from z in (int[])[-1, 1]
            let side = box.Center with { Y = box.Min.Y } + box.Size * new Vector3(x, 0, z) / 2
            from corner in (Vector3[])[
                side - new Vector3(x, 0, z) * RunnerLength,
                side + new Vector3(0, RunnerHeight, 0),
                side + new Vector3(0, box.Size.Y * DeckHeight, 0)]
            select corner;
        return new HoleGameItemCachedColliderConfig { ColliderType = ColliderType.Mesh, LoadedColliderMesh = new([.. corners]) };
    }

    private static HoleGameItemCachedColliderConfig BodyOf(ItemBody body, ItemShape look)
    {
        // A ball takes its radius from the width and rests on height 0: a width of 1 gives a
        // radius of 0.5 and a centre 0.5 high. A body value without a branch here would make the
        // switch throw.
        var box = look.Body.Bounds;
        return body switch
        {
            ItemBody.Box => new HoleGameItemCachedColliderConfig { ColliderType = ColliderType.Box, Center = box.Center, Size = box.Size },
            ItemBody.Ball => new HoleGameItemCachedColliderConfig
            {
                ColliderType = ColliderType.Sphere,
                Center = box.Center with { Y = box.Size.X / 2 },
                Size = new Vector3(box.Size.X / 2),
            },
            ItemBody.Hull => new HoleGameItemCachedColliderConfig { ColliderType = ColliderType.Mesh, LoadedColliderMesh = look.Hull },
        };
    }

    /// <summary>Uses the width instead of the volume; otherwise, large things would press small ones into the floor.</summary>
    private static float MassOf(Vector3 size) => MathF.Cbrt(size.X * size.Y * size.Z);
}
