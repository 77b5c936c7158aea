using Nelvora.Core;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens.Moving;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Screens;

/// <summary>
/// Keeps the player from touching anything while an answer from outside is awaited. Each who waits holds it, and lets go only of its own hold.
/// </summary>
public sealed class LoadingBar : SceneSingleton<LoadingBar>
{
    private const int AboveAll = 90;

    private readonly HashSet<object> _holders = [];
    private readonly SceneObject _cover;
    private readonly LoadingCircle _circle;

    [Template("LoadingBar")]
    public LoadingBar()
    {
        var wheel = Icon("wheel", 180).At(0, 0);
        _circle = wheel.SceneObject.Add(new LoadingCircle(wheel.Transform));
        Screen(_cover = Group(0, 0, Shade(), wheel).Fill().Off()).With(this);
    }

    public bool IsActive => _holders.Count > 0;

    public void Activate(object holder)
    {
        if (_holders.Add(holder))
            Show();
    }

    public void Deactivate(object holder)
    {
        if (_holders.Remove(holder))
            Show();
    }

    protected override void OnWake()
    {
        var canvas = SceneObject.Get<Canvas>()!;
        canvas.OverrideSorting = true;
        canvas.Layer = SortingLayers.WeakConnectionPopup;
        canvas.Order = AboveAll;
    }

    private void Show()
    {
        _cover.Active = IsActive;
        if (IsActive)
            _circle.Play();
    }
}
