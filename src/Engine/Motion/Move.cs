/*
 * Builds tweens for common properties from a getter, a setter and a goal. The first Value hands
 * each new tween to Motions.Current at once, so it runs without a further call. Its getter is read
 * when the tween begins, after any delay, and not when the method is called. The methods that move
 * an object also set its SceneObject as the target, by which Motions.Kill finds the tween; Value
 * and Sequence leave the target unset.
 */
using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Motion;

/// <summary>The usual motions by name. Each ends with the object that it moves.</summary>
public static class Move
{
    public static Tween<T> Value<T>(Func<T> get, Action<T> set, T goal, float seconds, Func<T, T, float, T> mix) =>
        Motions.Current.Start(new Tween<T>(get, set, goal, seconds, mix));

    public static Tween<float> Value(float from, float to, float seconds, Action<float> set) =>
        Value(() => from, set, to, seconds, Mix.Of);

    /// <summary>
    /// It runs from the start, so add its parts before the next step: an empty sequence has a
    /// duration of 0 and ends at once.
    /// </summary>
    public static Sequence Sequence() => Motions.Current.Start(new Sequence());

    public static Tween<Vector3> To(this Transform transform, Vector3 position, float seconds) =>
        Value(() => transform.Position, value => transform.Position = value, position, seconds, Mix.Of).For(transform.SceneObject);

    public static Tween<Vector3> LocalTo(this Transform transform, Vector3 position, float seconds) =>
        Value(() => transform.LocalPosition, value => transform.LocalPosition = value, position, seconds, Mix.Of).For(transform.SceneObject);

    public static Tween<Vector2> AnchoredTo(this RectTransform rect, Vector2 position, float seconds) =>
        Value(() => rect.AnchoredPosition, value => rect.AnchoredPosition = value, position, seconds, Mix.Of).For(rect.SceneObject);

    public static Tween<Vector3> ScaleTo(this Transform transform, Vector3 scale, float seconds) =>
        Value(() => transform.LocalScale, value => transform.LocalScale = value, scale, seconds, Mix.Of).For(transform.SceneObject);

    public static Tween<Vector3> ScaleTo(this Transform transform, float scale, float seconds) => transform.ScaleTo(new Vector3(scale), seconds);

    /// <summary>Rotates to these degrees about each axis. More than a whole turn is allowed.</summary>
    public static Tween<Vector3> RotateTo(this Transform transform, Vector3 degrees, float seconds)
    {
        // Read at the call and then kept here, so LocalAngles is not read back. The degrees are
        // mixed as plain numbers: from 0 to 720, the middle is 360.
        var angles = transform.LocalAngles;
        return Value(() => angles, value => transform.LocalAngles = angles = value, degrees, seconds, Mix.Of).For(transform.SceneObject);
    }

    public static Tween<float> FadeTo(this CanvasGroup group, float alpha, float seconds) =>
        Value(() => group.Alpha, value => group.Alpha = value, alpha, seconds, Mix.Of).For(group.SceneObject);

    /// <summary>
    /// Only A is replaced on the present tint, so a change of colour during the fade is kept.
    /// </summary>
    public static Tween<float> FadeTo(this Graphic graphic, float alpha, float seconds) =>
        Value(() => graphic.Tint.A, value => graphic.Tint = graphic.Tint with { A = value }, alpha, seconds, Mix.Of).For(graphic.SceneObject);

    public static Tween<float> FillTo(this Image image, float amount, float seconds) =>
        Value(() => image.FillAmount, value => image.FillAmount = value, amount, seconds, Mix.Of).For(image.SceneObject);

    /// <summary>Counts whole numbers; the text changes only when the number does.</summary>
    public static Tween<float> CountTo(this Text text, long from, long to, float seconds, Func<long, string> format)
    {
        var shown = from;
        text.Value = format(from);
        return Value(() => 0f, share =>
        {
            // The cast cuts off the fraction: from 0 to 10, a share of 0.37 shows 3. From a share
            // of 1 on, the goal itself is taken, so rounding can't leave the count short and an
            // ease that overshoots can't pass it.
            var number = share >= 1 ? to : from + (long)((to - from) * (double)share);
            if (number == shown)
                return;
            shown = number;
            text.Value = format(number);
        }, 1, seconds, Mix.Of).For(text.SceneObject);
    }

    /// <summary>
    /// What is tweened is the share of the path's length, so the ease sets the pace. Shares outside
    /// 0 to 1 are left to the path, which goes straight on there.
    /// </summary>
    public static Tween<float> Along(this Transform transform, MotionPath path, float seconds) =>
        Value(() => 0f, share => transform.Position = path.At(share), 1, seconds, Mix.Of).For(transform.SceneObject);
}
