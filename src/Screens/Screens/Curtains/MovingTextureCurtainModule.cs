/*
 * Plays the curtains whose pattern slides while a hole closes or opens. CloseCurtain prepares the
 * picture and then runs MoveIn; OpenCurtain first lets the announced things fall into the hole and
 * then runs MoveOut. Both keep their sequence in animationSequence, so a new movement ends the one
 * before. The settings object gives the times and curves, and CurtainConfigData decides on
 * pattern, logo and sliding. The masters' curtain differs only in the pattern it chooses.
 */
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Sounds;

namespace Modules.UI.Curtain.Scripts;

/// <summary>
/// Times and curves that the moving curtains share. They fade only while their hole is as wide as the screen:
/// two pictures never show through each other.
/// </summary>
public sealed class MovingTextureCurtainModuleSOs
{
    public float moveInDuration = 0.24f, moveInSpeedCoeff = 0.6f, moveOutDuration = 0.26f, moveOutSpeedCoeff = 0.6f, fadeInDuration = 0.04f;

    /// <summary>How often the pattern fits across the screen.</summary>
    public float texture1Tiling = 2, texture2Tiling = 1.4f;
    public AnimationCurve moveInCurve = AnimationCurve.EaseInOut(0, 0, 1, 1), moveOutCurve = AnimationCurve.EaseInOut(0, 0, 1, 1);
    public AnimationCurve fadeInCurve = AnimationCurve.EaseInOut(0, 0, 1, 1), fadeOutCurve = AnimationCurve.EaseInOut(0, 0, 1, 1);
    /// <summary>
    /// The logo's alpha rises between 0.1 and 0.3 of the way. FadeLogo runs through the curve
    /// backwards when opening, so the logo stays until 0.7 of the time and is gone at 0.9.
    /// </summary>
    public AnimationCurve logoFadeInAnimCurve = new(new CurveKey(0.1f, 0), new CurveKey(0.3f, 1), new CurveKey(1, 1));
}

public sealed record MovingCurtainParts(
    CanvasGroup CanvasGroup, Image TextureImage, CanvasGroup LogoCanvas, List<SceneObject> LogoTypes, CurtainHole Hole);

/// <summary>A pattern that fades in and slides. A hole in its middle swallows what was there, and opens onto what comes.</summary>
public class MovingTextureCurtainModule(
    MovingTextureCurtainModuleSOs settings, MovingCurtainParts parts, List<Sprite> regularPatterns, List<Sprite> dioganalPatterns) : CurtainModuleBase
{
    private Sequence? animationSequence;

    private static CurtainConfigDataModel Config => CurtainConfigData.Instance.model;

    public override Movement CloseCurtain()
    {
        // An opening that was cut short may have left some alpha, so both start from nothing.
        parts.LogoCanvas.Alpha = parts.CanvasGroup.Alpha = 0;
        var (patterns, tiling) = ChoosePatterns(settings);
        // The list must not be empty, or the index fails.
        parts.TextureImage.Sprite = patterns[Random.Shared.Next(patterns.Count)];
        parts.TextureImage.TilesAcross = tiling;
        ChooseLogo();
        Sound(SoundFxType.CurtainClosing);
        return MoveIn();
    }

    public override void Announce(IEnumerable<Sprite> things) => parts.Hole.Announce(things);

    public override Movement OpenCurtain()
    {
        animationSequence?.Kill();
        Sound(SoundFxType.CurtainOpening);
        // Appended, not inserted: the hole must not widen before the things have fallen in.
        return animationSequence = Move.Sequence().Append(parts.Hole.Clear()).Append(MoveOut());
    }

    /// <summary>
    /// Odd numbers, negative ones too, give the regular patterns with tiling 1.4; even ones give
    /// the others with tiling 2.
    /// </summary>
    protected virtual (List<Sprite> Patterns, float Tiling) ChoosePatterns(MovingTextureCurtainModuleSOs settings) =>
        Config.movingBackgroundType % 2 != 0 ? (regularPatterns, settings.texture2Tiling) : (dioganalPatterns, settings.texture1Tiling);

    private Sequence MoveIn()
    {
        animationSequence?.Kill();
        // All parts start together and take 0.24 seconds at most, but the hole adds 0.14 for the
        // rise when things were announced, so the whole then lasts 0.38.
        return animationSequence = Move.Sequence()
            .Insert(0, Slide(settings.moveInDuration, settings.moveInSpeedCoeff, settings.moveInCurve, () => Config.isBackGroundMovementOn))
            .Insert(0, parts.CanvasGroup.FadeTo(1, settings.fadeInDuration).Ease(settings.fadeInCurve))
            .Insert(0, FadeLogo(0, 1, settings.moveInDuration))
            .Insert(0, parts.Hole.Close(settings.moveInDuration));
    }

    /// <summary>
    /// The fade is placed at the end, from 0.26 - 0.04 = 0.22 seconds, when the hole is already
    /// wide. The maximum keeps its start from falling below zero if the fade is set longer than the
    /// movement.
    /// </summary>
    private Sequence MoveOut() => Move.Sequence()
        .Insert(0, Slide(settings.moveOutDuration, settings.moveOutSpeedCoeff, settings.moveOutCurve, () =>
            Config.isBackGroundMovementOn && Config.isOutroMovement))
        .Insert(
            MathF.Max(settings.moveOutDuration - settings.fadeInDuration, 0),
            parts.CanvasGroup.FadeTo(0, settings.fadeInDuration).Ease(settings.fadeOutCurve))
        .Insert(0, FadeLogo(1, 0, settings.moveOutDuration))
        .Insert(0, parts.Hole.Mouth.Open(settings.moveOutDuration));

    private Tween<float> Slide(float seconds, float way, AnimationCurve curve, Func<bool> isMoving) =>
        Move.Value(0, 1, seconds, time =>
        {
            // Asked at each step, so a changed setting works at once; while it is off, the pattern
            // keeps its last offset. The tween is linear because the curve is applied here, and
            // both axes get the same offset.
            if (isMoving())
                parts.TextureImage.TileOffset = new Vector2(curve.Evaluate(time) * way);
        }).Ease(Ease.Linear);

    private Tween<float> FadeLogo(float from, float to, float seconds) =>
        Move.Value(from, to, seconds, time => parts.LogoCanvas.Alpha = settings.logoFadeInAnimCurve.Evaluate(time)).Ease(Ease.Linear);

    private void ChooseLogo()
    {
        var logos = parts.LogoTypes;
        // At most one logo is active. Large numbers wrap around, so 5 with three logos gives the
        // third, and a negative number hides them all. With an empty list the loop never reaches
        // the division.
        for (var i = 0; i < logos.Count; i++)
            logos[i].Active = Config.centerImageType >= 0 && i == Config.centerImageType % logos.Count;
    }
}

/// <summary>For players of the masters mode: always the same pattern.</summary>
public sealed class NelvoMasterCurtainModule(MovingTextureCurtainModuleSOs settings, MovingCurtainParts parts, Sprite pattern)
    : MovingTextureCurtainModule(settings, parts, [], [])
{
    /// <summary>
    /// The base class got empty lists, so this override has to supply the pattern; it also makes
    /// movingBackgroundType irrelevant here.
    /// </summary>
    protected override (List<Sprite> Patterns, float Tiling) ChoosePatterns(MovingTextureCurtainModuleSOs settings) =>
        ([pattern], settings.texture1Tiling);
}
