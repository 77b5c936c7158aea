/*
 * Remembers its offset from the parent and its own rotation at start, and restores both after each
 * frame, so the parent moves it but can't turn it. Zoom signals change its scale independently of
 * that.
 */
using Nelvora.Game.HoleGame.Signals;

namespace Nelvora.Game.HoleGame.Items;

/// <summary>Stays beside an item of the board without turning with it, and grows with the camera's zoom.</summary>
public sealed class InLevelItemToolTip(Transform? _targetParent, bool _ignoreRotation = true, bool _resizeWithZoom = true) : GameView, IAfterFrame
{
    private Vector3 _initialWorldOffset, _initialScale;
    private Quaternion _initialRotation;
    private float _initialZoom = -1;

    public void AfterFrame()
    {
        if (_targetParent == null || !_ignoreRotation)
            return;
        Transform.Position = _targetParent.Position + _initialWorldOffset;
        Transform.Rotation = _initialRotation;
    }

    protected override void OnWake()
    {
        if (!_resizeWithZoom)
            return;
        _initialScale = Transform.LocalScale;
        Listen<HoleGameZoomChangedSignal>(OnZoom);
    }

    protected override void OnStart()
    {
        if (_targetParent != null)
            _initialWorldOffset = Transform.Position - _targetParent.Position;
        _initialRotation = Transform.Rotation;
    }

    private void OnZoom(float zoom)
    {
        // The first zoom received only replaces the -1 and becomes the reference. Later ones scale
        // from the initial size, not the current one: with a reference of 5, a zoom of 10 doubles
        // it.
        if (_initialZoom < 0)
            _initialZoom = zoom;
        else
            Transform.LocalScale = _initialScale * (zoom / _initialZoom);
    }
}
