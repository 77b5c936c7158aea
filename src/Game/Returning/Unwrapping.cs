/*
 * Plays the opening of a present from one clock: Begin sets it to zero, EachFrame adds the frame's
 * time and starts two sounds, and Pose works out the whole picture from it. As no pose builds on
 * the one before, long and short frames lead to the same end. The closed present gives way to the
 * open one at 0.95 s, and the prizes have risen by 1.45 s.
 */
using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Sounds;

namespace Nelvora.Game.Returning;

/// <summary>A present that shakes, springs open, and lets its prizes rise to their places.</summary>
/// <param name="closed">Seen until then.</param>
/// <param name="open">In its place afterwards.</param>
/// <param name="prizes">Come out of it.</param>
public sealed class Unwrapping(SceneObject closed, SceneObject open, SceneObject prizes) : Component, IEachFrame
{
    private const float Shakes = 0.35f, Opens = 0.95f, SpringSeconds = 0.4f, RiseSeconds = 0.5f, Depth = 560;

    private float _time;

    /// <summary>From the beginning.</summary>
    public void Begin()
    {
        _time = 0;
        Pose();
    }

    public void EachFrame()
    {
        // A sound starts in the frame that crosses its moment, so a step from 0.34 to 0.36 s
        // starts the wiggle and the next one doesn't. A leap from 0.3 to 1 s starts both.
        var before = _time;
        _time += GameHost.Current.Clock.Delta;
        if (before < Shakes && _time >= Shakes)
            SoundManager.Instance?.PlaySoundFx(SoundFxType.BoxWiggleChains, 0, isLooping: false);
        if (before < Opens && _time >= Opens)
            SoundManager.Instance?.PlaySoundFx(SoundFxType.GiftSound, 0, isLooping: false);
        Pose();
    }

    private void Pose()
    {
        (closed.Active, open.Active) = (_time < Opens, _time >= Opens);
        var (shake, spring, rise) = (Share(Shakes, Opens - Shakes), Share(Opens, SpringSeconds), Share(Opens, RiseSeconds));
        var (box, present) = ((RectTransform)closed.Transform, (RectTransform)open.Transform);
        box.MotionAngle = 5 * MathF.Sin(shake * 3 * MathF.Tau) * shake;
        // It crouches before it springs open, and swings until it stands.
        box.MotionScale = Stretched(-0.12f * shake * shake);
        // At the swap the spring is 0, so the open present stands 1.2 high and 0.88 wide. The last
        // factor shrinks the swing to nothing by 1.35 s.
        present.MotionScale = Stretched(0.2f * MathF.Cos(spring * 1.5f * MathF.PI) * (1 - spring));
        var risen = (RectTransform)prizes.Transform;
        (risen.MotionScale, risen.MotionAlpha) = (new Vector2(Ease.OutBack.At(rise)), MathF.Min(rise * 4, 1));
        risen.MotionOffset = new Vector2(0, -Depth * (1 - Ease.OutCubic.At(rise)));
    }

    private static Vector2 Stretched(float share) => new(1 - share * 0.6f, 1 + share);

    /// <summary>
    /// Clamped, so a movement rests at 0 before its time and at 1 after it. At 1.15 s the spring's
    /// share is 0.5.
    /// </summary>
    private float Share(float from, float seconds) => Math.Clamp((_time - from) / seconds, 0, 1);
}
