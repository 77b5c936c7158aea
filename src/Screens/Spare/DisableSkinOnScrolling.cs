/*
 * Follows a scroll view to switch animators and objects on and off. A drag stops the animators at
 * once; after its end a cancellable wait lets the list come to rest before they start again. Apart
 * from that, each movement compares the element's height in the world with the canvas's, and
 * switches the objects when the element enters or leaves. Without a scroll view nothing is hooked
 * up.
 */
using Nelvora.Engine.Motion;

namespace Quillfen.Nelvora.GenericProgress.Runtime;

/// <summary>
/// Keeps moving figures in a list cheap: they stand still while the list is scrolled, and what is out of sight is switched off.
/// </summary>
public class DisableSkinOnScrolling(
    ScrollView? scrollRect, List<Animator> skinComponents, List<SceneObject> objects,
    RectTransform canvas, RectTransform element) : Component
{
    private const int WaitFramesBeforeDisableUpdate = 2;

    private CancellationTokenSource? _waitForEndScrollRoutine;
    private bool _isActive = true, _isScrolling;

    public void OnStartScrolling()
    {
        _isScrolling = true;
        SetAlwaysUpdate(false);
    }

    public void OnEndScrolling()
    {
        _isScrolling = false;
        SetAlwaysUpdate(true);
    }

    public void SetAlwaysUpdate(bool value)
    {
        foreach (var skin in skinComponents)
            skin.Enabled = value;
    }

    protected override void OnWake()
    {
        if (scrollRect == null)
            return;
        scrollRect.Moved += OnValueChanged;
        scrollRect.DragBegan += OnDragBegan;
        scrollRect.DragEnded += OnDragEnded;
    }

    protected override void OnDestroy()
    {
        StopWaiting();
        if (scrollRect == null)
            return;
        scrollRect.Moved -= OnValueChanged;
        scrollRect.DragBegan -= OnDragBegan;
        scrollRect.DragEnded -= OnDragEnded;
    }

    protected virtual async Task WaitForEndScroll(CancellationToken token)
    {
        // The list can roll on after the drag, so both axes must be at rest.
        await Wait.Until(() => scrollRect == null || !(scrollRect.X.IsMoving || scrollRect.Y.IsMoving), token);
        OnEndScrolling();
    }

    protected virtual async Task EnabledAlwaysUpdateForOneFrame()
    {
        // A figure that comes into sight during a scroll may move for two frames and then stands
        // still again. If the scroll has ended by then, it stays on.
        SetAlwaysUpdate(true);
        for (var i = 0; i < WaitFramesBeforeDisableUpdate; i++)
            await Wait.EndOfFrame(Token);
        if (_isScrolling)
            SetAlwaysUpdate(false);
    }

    private void OnDragBegan()
    {
        // An older wait would otherwise set the animators going in the middle of the new drag.
        StopWaiting();
        OnStartScrolling();
    }

    private void OnDragEnded()
    {
        StopWaiting();
        // Linked to the component's own token, so that either of the two can end the wait.
        _waitForEndScrollRoutine = CancellationTokenSource.CreateLinkedTokenSource(Token);
        WaitForEndScroll(_waitForEndScrollRoutine.Token).Forget();
    }

    private void StopWaiting()
    {
        _waitForEndScrollRoutine?.Cancel();
        _waitForEndScrollRoutine?.Dispose();
        _waitForEndScrollRoutine = null;
    }

    private void OnValueChanged(Vector2 position)
    {
        var ((elementBottom, elementTop), (bottom, top)) = (Heights(element), Heights(canvas));
        // Touching edges don't count: with a canvas from 0 to 100, an element from 90 to 110 is in
        // sight, one from 100 to 120 is not.
        var isInSight = elementBottom < top && elementTop > bottom;
        if (isInSight == _isActive)
            return;
        _isActive = isInSight;
        foreach (var part in objects)
            part.Active = isInSight;
        if (isInSight)
            EnabledAlwaysUpdateForOneFrame().Forget();
    }

    private static (float Bottom, float Top) Heights(RectTransform rect)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        rect.GetWorldCorners(corners);
        return (corners[0].Y, corners[1].Y);
    }
}
