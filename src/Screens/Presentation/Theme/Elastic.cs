namespace Nelvora.Game.Presentation.Theme;

/// <summary>Grows long while its place rises or sinks fast, and shakes itself back into shape where it stops.</summary>
/// <param name="mostStretched">As a share of its height.</param>
/// <param name="atSpeed">Units in a second that stretch it so far.</param>
public sealed class Elastic(float mostStretched, float atSpeed) : Component, IEachFrame
{
    private const float Stiffness = 190, Damping = 9, LongestStep = 1 / 30f, Jump = 120;

    private float _height = float.NaN, _stretch, _speed;

    public void EachFrame()
    {
        var (rect, seconds) = ((RectTransform)Transform, MathF.Min(GameHost.Current.Clock.Delta, LongestStep));
        var height = rect.AnchoredPosition.Y;
        if (seconds <= 0)
            return;
        // After a jump to another place, the object hasn't really flown, so it doesn't stretch.
        var way = MathF.Abs(height - _height) is < Jump and var flown ? flown : 0;
        var goal = mostStretched * MathF.Min(way / seconds / atSpeed, 1);
        _height = height;
        _speed += ((goal - _stretch) * Stiffness - _speed * Damping) * seconds;
        _stretch += _speed * seconds;
        rect.MotionScale = new Vector2(1 - _stretch * 0.5f, 1 + _stretch);
    }
}
