namespace Nelvora.Game.Presentation.Theme;

/// <summary>Calls for a small movement again and again, so that a waiting screen is alive.</summary>
/// <param name="seconds">From one to the next.</param>
/// <param name="stir">Starts the movement.</param>
public sealed class NowAndThen(float seconds, Action stir) : Component, IEachFrame
{
    private readonly float _seconds = seconds;
    private double _next;

    /// <summary>The seconds until the first one.</summary>
    public float First { get; init; } = seconds;

    protected override void OnEnable() => _next = GameHost.Current.Clock.Now + First;

    public void EachFrame()
    {
        var now = GameHost.Current.Clock.Now;
        if (now < _next)
            return;
        _next = now + _seconds;
        stir();
    }
}
