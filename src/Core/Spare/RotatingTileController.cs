/*
 * Animates tiles that fly, grow and turn over, and plays several of them in a staggered row.
 * RotateCoin first resets its tile and then builds one sequence in which flight, scaling and turn
 * overlap. The tester finds the tiles below it, resets them and starts each after a delay that
 * grows with its index.
 */
using System.Numerics;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;

namespace Nelvora.Core.Views;

/// <summary>A tile that flies to its place, turns over and shows its kind. Only the gallery shows it.</summary>
public sealed class RotatingTileController : Component
{
    private const float ShortestSequence = 3;

    private Sequence? _rotationSequence;

    public required Animator tileRotator { get; init; }

    /// <summary>Shows the tile's kind, once it has turned.</summary>
    public required SceneObject typeContaienr { get; init; }
    public float RotationTime { get; set; } = 0.5f;
    public float tileTypeActivationTime { get; set; } = 0.5f;
    public AnimationCurve rotationCurve { get; set; } = AnimationCurve.EaseInOut(0, 0, 1, 1);
    public AnimationCurve scaleCurve { get; set; } = AnimationCurve.EaseInOut(0, 0, 1, 1);
    public Vector3 tarPos { get; set; }

    public void ResetAll()
    {
        // The old sequence is killed first, or it would go on writing position and rotation over
        // the values set here.
        _rotationSequence?.Kill();
        Transform.LocalPosition = Vector3.Zero;
        typeContaienr.Transform.LocalAngles = new Vector3(270, 0, 0);
        typeContaienr.Active = false;
        tileRotator.Play("Empty");
    }

    public void RotateCoin()
    {
        ResetAll();
        // With the defaults this is 0.5 + 0.5 = 1 second: flight and scaling fill it, while the
        // turn starts at 0.5 and ends at 1, together with them.
        var wholeTime = RotationTime + tileTypeActivationTime;
        var kind = typeContaienr.Transform;
        _rotationSequence = Move.Sequence().For(SceneObject)
            .Insert(0, Move.Value(0, 1, wholeTime, time => Transform.LocalScale = new Vector3(scaleCurve.Evaluate(time))).Ease(Ease.Linear))
            .Insert(0, Transform.LocalTo(tarPos, wholeTime).Ease(Ease.Linear))
            .InsertCall(0, () =>
            {
                tileRotator.Speed = 2;
                tileRotator.Play("TileRotateAnimation");
            })
            .Insert(tileTypeActivationTime,
                Move.Value(() => kind.LocalRotation, value => kind.LocalRotation = value, Quaternion.Identity, RotationTime, Mix.Of)
                    .Ease(rotationCurve))
            .InsertCall(tileTypeActivationTime, () => typeContaienr.Active = true)
            .InsertCall(ShortestSequence, static () => { });
    }
}

/// <summary>Plays all tiles below it, one after the other. Only the gallery shows it.</summary>
public sealed class RotatingTileTester : Component
{
    /// <summary>
    /// Seconds between two starts, so the third tile waits 2.6. With the default times a tile's
    /// movement lasts 1 second and ends before the next tile begins.
    /// </summary>
    private const float Pause = 1.3f;

    public void ActivateTest()
    {
        var tiles = SceneObject.GetAllInChildren<RotatingTileController>(includeInactive: true);
        for (var i = 0; i < tiles.Count; i++)
        {
            // Play returns at its first wait, so the loop resets the later tiles at once and not
            // just before their turn.
            tiles[i].ResetAll();
            Play(tiles[i], i * Pause).Forget();
        }
    }

    public void ResetALl()
    {
        foreach (var tile in SceneObject.GetAllInChildren<RotatingTileController>(includeInactive: true))
            tile.ResetAll();
    }

    private static async Task Play(RotatingTileController tile, float delay)
    {
        if (delay > 0)
            await Wait.RealSeconds(delay, tile.Token);
        tile.RotateCoin();
    }
}
