using System.Numerics;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Canvases;

/// <summary>Pages side by side, one in sight, moved by a swipe. Endless, the first follows the last.</summary>
public sealed class Pager : Component, IDragTarget, IEachFrame
{
    private readonly List<RectTransform> _pages = [];
    private float _place, _velocity;
    private int _goal;
    private bool _isHeld, _isResting = true;

    public bool IsEndless { get; set; }
    public bool DragEnabled { get; set; } = true;

    /// <summary>How quickly it comes to a page; 1 takes about a third of a second.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Which page is in front, always one that exists.</summary>
    public int Current => _pages.Count == 0 ? 0 : Wrap(_goal);

    /// <summary>The place between pages, for what moves along; grows beyond the last while it loops.</summary>
    public float Place => _place;
    public int Count => _pages.Count;

    /// <summary>Another page is on its way to the middle.</summary>
    public event Action<int>? Turning;
    public event Action<int>? Snapped;

    public void AddPage(IPart page)
    {
        SceneObject.Add(page.Whole);
        _pages.Add(Placing.RectOf(page));
        Arrange();
    }

    public void GoTo(int page, bool atOnce = false)
    {
        var way = page - Wrap(_goal);
        if (IsEndless && Math.Abs(way) > _pages.Count / 2)
            way -= Math.Sign(way) * _pages.Count;
        Aim(_goal + way);
        if (!atOnce)
            return;
        (_place, _velocity) = (_goal, 0);
        Arrange();
    }

    public void OnBeginDrag(PointerEvent pointer)
    {
        var way = Vector2.Abs(pointer.Position - pointer.PressPosition);
        if (!DragEnabled || way.Y > way.X)
        {
            pointer.HandOn(SceneObject);
            return;
        }
        (_isHeld, _isResting) = (true, false);
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (!_isHeld)
            return;
        var way = -pointer.ToUnits(pointer.Delta).X / Width;
        if (!IsEndless && (_place < 0 || _place > _pages.Count - 1))
            way *= 0.35f;
        _place += way;
        _velocity += (way / MathF.Max(GameHost.Current.Clock.UnscaledDelta, 0.001f) - _velocity) * 0.4f;
        Arrange();
    }

    public void OnEndDrag(PointerEvent pointer)
    {
        if (!_isHeld)
            return;
        _isHeld = false;
        // A quick flick turns one page, never more.
        var next = MathF.Abs(_velocity) > 0.7f ? _goal + Math.Sign(_velocity) : (int)MathF.Round(_place);
        Aim(Math.Clamp(next, _goal - 1, _goal + 1));
    }

    public void EachFrame()
    {
        if (_isHeld || _isResting)
            return;
        var time = MathF.Min(GameHost.Current.Clock.UnscaledDelta, 1 / 30f) * Speed;
        _velocity += ((_goal - _place) * 260 - _velocity * 32) * time;
        _place += _velocity * time;
        if (MathF.Abs(_goal - _place) < 0.002f && MathF.Abs(_velocity) < 0.05f)
        {
            (_place, _velocity, _isResting) = (_goal, 0, true);
            Arrange();
            Snapped?.Invoke(Current);
            return;
        }
        Arrange();
    }

    private float Width => MathF.Max(((RectTransform)Transform).Size.X, 1);

    private int Wrap(int page) => ((page % _pages.Count) + _pages.Count) % _pages.Count;

    private void Aim(int goal)
    {
        if (_pages.Count == 0)
            return;
        var before = Current;
        _goal = IsEndless ? goal : Math.Clamp(goal, 0, _pages.Count - 1);
        _isResting = false;
        if (Current != before)
            Turning?.Invoke(Current);
    }

    /// <summary>Only pages that touch the view are shown.</summary>
    private void Arrange()
    {
        for (var i = 0; i < _pages.Count; i++)
        {
            var away = i - _place;
            if (IsEndless)
                away -= MathF.Round(away / _pages.Count) * _pages.Count;
            _pages[i].SetAnchor(new Vector2(0.5f));
            _pages[i].Hold = new Vector2(0.5f);
            _pages[i].AnchoredPosition = new Vector2(away * Width, 0);
            _pages[i].SceneObject.Active = MathF.Abs(away) < 0.999f;
        }
    }
}
