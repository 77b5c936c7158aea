using Nelvora.Engine;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>Falls into a hole without an end, round its wall: the deeper, the smaller and the more in its colour.</summary>
/// <param name="mouth">Half the hole's size.</param>
/// <param name="phase">How far it has fallen at the start. A row of such things forms a spiral.</param>
public sealed class Tumbling(Vector2 mouth, float seconds, float phase) : Component, IEachFrame
{
    private const float Rounds = 1.25f, Start = 0.4f, Smallest = 0.24f, Appears = 0.08f, Vanishes = 0.8f;

    private static readonly Color Deep = Color.Hex("8C60F4");

    public void EachFrame()
    {
        var fallen = (float)((GameHost.Current.Clock.Now / seconds + phase) % 1);
        var (place, angle, reach) = ((RectTransform)Transform, (Start + Rounds * fallen) * MathF.Tau, 0.8f - 0.5f * fallen);
        place.MotionOffset = mouth * new Vector2(reach * MathF.Cos(angle), reach * MathF.Sin(angle) + 0.35f - 0.9f * fallen);
        place.MotionAngle = 25 - 400 * fallen;
        place.MotionScale = new Vector2(float.Lerp(1, Smallest, fallen) * MathF.Min(fallen / Appears, 1));
        SceneObject.Get<Graphic>()!.Tint = Color.Lerp(Color.White, Deep, fallen).Fade(MathF.Min((1 - fallen) / (1 - Vanishes), 1));
    }
}
