using System.Numerics;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tutorial;

/// <summary>What to catch taps on, and what they do.</summary>
public sealed record TileClickInterceptorData(
    Vector2 WorldPosition, Vector2 SpriteRendererBoundsSize, Vector2 CanvasSize, bool DoFunctionalityWithClickUp,
    Action? OnClickDown, Action? OnClickUp, Action? OnFunctionalityExecute);

/// <summary>Lies over a thing that stands in the world and catches the taps that are meant for it.</summary>
public sealed class TileClickInterceptor : Component, IPressTarget
{
    private readonly TileClickInterceptorData _data;
    private bool _isClickActivated;

    public TileClickInterceptor(TileClickInterceptorData data)
    {
        _data = data;
        Group(0, 0).With(this).Add(new Image { Tint = Color.Clear, RaycastTarget = true });
    }

    /// <summary>Covers the thing: what part of the world that takes, it takes of the canvas.</summary>
    public void Deploy()
    {
        var renderer = GameHost.Current.Part<CanvasRenderer>();
        var half = renderer.ScreenCamera.HalfHeight;
        var aspect = renderer.ScreenSize.X / renderer.ScreenSize.Y;
        var rect = Placing.RectOf(this);
        rect.Size = _data.CanvasSize * _data.SpriteRendererBoundsSize / (2 * half * new Vector2(aspect, 1));
        rect.Position = new Vector3(_data.WorldPosition, 0);
    }

    public void ActivateClick() => _isClickActivated = true;
    public void DisableClick() => _isClickActivated = false;

    public void OnClickDown()
    {
        if (_isClickActivated)
            _data.OnClickDown?.Invoke();
    }

    public void OnClickUp()
    {
        if (!_isClickActivated)
            return;
        _data.OnClickUp?.Invoke();
        if (_data.DoFunctionalityWithClickUp)
            DoFunctionality();
    }

    public void DoFunctionality() => _data.OnFunctionalityExecute?.Invoke();

    public void OnPointerDown(PointerEvent pointer) => OnClickDown();
    public void OnPointerUp(PointerEvent pointer) => OnClickUp();
}

public sealed class TileClickInterceptorFactory : IFactory<TileClickInterceptorData, TileClickInterceptor>
{
    public TileClickInterceptor Create(TileClickInterceptorData data) => new(data);
}
