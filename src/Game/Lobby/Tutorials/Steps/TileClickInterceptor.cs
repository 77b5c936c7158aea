/*
 * Turns presses on an invisible image into the callbacks that its data carries. The pointer
 * methods pass on to OnClickDown and OnClickUp, and a release can also run the functionality
 * callback. The factory wraps the constructor for code that gets its interceptors through
 * IFactory.
 */
using Nelvora.Engine;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tutorial;

/// <summary>Where to catch taps, and what each tap does.</summary>
public sealed record TileClickInterceptorData(
    Vector2 WorldPosition, Vector2 SpriteRendererBoundsSize, Vector2 CanvasSize, bool DoFunctionalityWithClickUp,
    Action? OnClickDown, Action? OnClickUp, Action? OnFunctionalityExecute);

/// <summary>Lies over a thing that stands in the world and catches the taps that are meant for it.</summary>
public sealed partial class TileClickInterceptor : Component, IPressTarget
{
    private readonly TileClickInterceptorData _data;
    private bool _isClickActivated;

    public TileClickInterceptor(TileClickInterceptorData data)
    {
        _data = data;
        // Clear but still a raycast target: the player sees nothing, yet touches land here.
        Group(0, 0).With(this).Add(new Image { Tint = Color.Clear, RaycastTarget = true });
    }

    public void OnClickDown()
    {
        if (_isClickActivated)
            _data.OnClickDown?.Invoke();
    }

    public void OnClickUp()
    {
        if (!_isClickActivated)
            return;
        // OnClickUp comes before the functionality. If DoFunctionalityWithClickUp is false, the
        // release stops here and the functionality waits for a direct call to DoFunctionality.
        _data.OnClickUp?.Invoke();
        if (_data.DoFunctionalityWithClickUp)
            DoFunctionality();
    }

    /// <summary>
    /// Doesn't look at _isClickActivated, unlike the two click methods.
    /// </summary>
    public void DoFunctionality() => _data.OnFunctionalityExecute?.Invoke();

    public void OnPointerDown(PointerEvent pointer) => OnClickDown();
    public void OnPointerUp(PointerEvent pointer) => OnClickUp();
}

public sealed class TileClickInterceptorFactory : IFactory<TileClickInterceptorData, TileClickInterceptor>
{
    public TileClickInterceptor Create(TileClickInterceptorData data) => new(data);
}
