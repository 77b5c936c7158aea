namespace Nelvora.Game.Presentation.Theme;

/// <summary>Lets a part hover up and down, drift from side to side, or swing, without an end.</summary>
public sealed class Floating(float height, float seconds, float swing = 0, float phase = 0, float across = 0) : Component, IEachFrame
{
    private readonly float _start = phase * MathF.Tau;

    public void EachFrame()
    {
        var angle = _start + (float)(GameHost.Current.Clock.Now % seconds / seconds) * MathF.Tau;
        var rect = (RectTransform)Transform;
        rect.MotionOffset = MathF.Sin(angle) * new Vector2(across, height);
        if (swing != 0)
            rect.LocalAngles = new Vector3(0, 0, MathF.Sin(angle + 1) * swing);
    }

    protected override void OnDisable() => ((RectTransform)Transform).MotionOffset = Vector2.Zero;
}
