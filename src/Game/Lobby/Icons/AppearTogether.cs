namespace Nelvora.Game.Lobby.Icons;

/// <summary>
/// When the lobby first opens, events arrive one after the other, and their icons move. The icons become visible when all have found their places.
/// </summary>
public sealed class AppearTogether(params SceneObject[] columns) : Component, IEachFrame
{
    private const float Quiet = 0.35f, Longest = 1.5f, FadeSeconds = 0.25f;

    private float _sinceChange, _sinceStart, _visible;
    private int _icons;

    public void EachFrame()
    {
        var seconds = GameHost.Current.Clock.UnscaledDelta;
        _sinceChange += seconds;
        _sinceStart += seconds;
        var icons = columns.Sum(static column => column.GetAllInChildren<IconView>().Count);
        if (icons != _icons)
            _sinceChange = 0;
        _icons = icons;
        if (_visible == 0 && _sinceChange < Quiet && _sinceStart < Longest)
            return;
        Show(MathF.Min(_visible + seconds / FadeSeconds, 1));
        if (_visible == 1)
            Destroy();
    }

    protected override void OnWake() => Show(0);

    private void Show(float visible)
    {
        _visible = visible;
        foreach (var column in columns)
            Placing.RectOf(column).MotionAlpha = visible;
    }
}
