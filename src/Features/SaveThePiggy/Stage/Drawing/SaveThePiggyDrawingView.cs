/*
 * Turns the first touch into the player's line, and shows or hides the hint. EachFrame passes the
 * touch to HandleInput only while drawing is enabled and the stage is in its drawing state; Begin,
 * Continue and FinalizeDrawing then handle its start, its movement and its end. World places on
 * the blocking layer get no point: the line view shows a red preview instead, until ComeOut finds
 * a free way from the last valid point. A finished line becomes a collider and is announced with
 * its data. The game-started signal must come before the others, as it supplies _stageState.
 */
using Nelvora.Engine;
using Nelvora.Engine.Inputs;
using Nelvora.Features.SaveThePiggy.Flatland;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Data;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Signals;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.View.Drawing;

/// <summary>Lets the player draw one line, where there is room for it and as long as there is ink.</summary>
public sealed class SaveThePiggyDrawingView : GameView, IEachFrame
{
    /// <summary>
    /// Both are in world units. Tolerance equals the least distance between points in the line
    /// view, so smaller movements would add nothing anyway.
    /// </summary>
    private const float MinLineLength = 0.5f, Tolerance = 0.05f;
    private const FlatLayers DrawBlockers = FlatLayers.DrawBlocker;

    private readonly SaveThePiggyStageCamera _camera;
    private readonly SaveThePiggyLineView _lineView = new(isHint: false), _hintLineView = new(isHint: true);
    private readonly List<Graphic> _hits = [];
    private FlatWorld _world = null!;
    private SaveThePiggyStageState? _stageState;
    /// <summary>
    /// The last accepted place or, while the line has no points, the place where the touch began.
    /// </summary>
    private Vector2 _lastValidPoint;
    private int _blockerEntryPointIndex;
    private bool _isDrawing, _isDrawingEnabled, _hasDrawingStarted, _isHintVisible, _hasEnteredBlocker;

    public SaveThePiggyDrawingView(SaveThePiggyStageCamera camera)
    {
        _camera = camera;
        Group(0, 0, _hintLineView, _lineView).With(this);
    }

    public SaveThePiggyLineView LineView => _lineView;

    public void EachFrame()
    {
        if (_isDrawingEnabled
            && _stageState?.CurrentState.Value == GameState.Drawing
            && GameHost.Current.Part<TouchInput>().Touches is [var touch, ..])
            HandleInput(touch);
    }

    protected override void OnWake() => _world = SceneObject.GetInParents<FlatWorld>()!;

    protected override void OnEnable()
    {
        Listen<SaveThePiggyGameStartedSignal>(Initialize);
        Listen<SaveThePiggyDrawingPhaseStartedSignal>(SetDrawingEnabled);
        Listen<SaveThePiggyShowHintSignal>(ShowHint);
        Listen<SaveThePiggyHintAdStartedSignal>(OnHintAdStarted);
        Listen<SaveThePiggyHintAdEndedSignal>(SetDrawingEnabled);
    }

    private void Initialize(SaveThePiggyStageState state)
    {
        _stageState = state;
        // Touches are ignored until the drawing phase starts or a hint's ad ends.
        _isDrawingEnabled = false;
        _lineView.Initialize();
    }

    private void SetDrawingEnabled() => _isDrawingEnabled = true;
    private void OnHintAdStarted() => _isDrawingEnabled = false;

    private void HandleInput(Touch touch)
    {
        var place = _camera.ToWorld(touch.Position);
        if (touch.Phase == TouchPhase.Began)
        {
            // Returning here leaves _isDrawing false, so the later movements of this touch draw
            // nothing. During the tutorial, touches on other graphics may begin a line.
            if (!_stageState!.IsShowingTutorial && IsOverScreen(touch.Position))
                return;
            Begin(place);
        }
        // A line that was full before this movement gets no more points.
        var isFull = _lineView.CurrentLineLength >= _stageState!.MaxLineLength;
        // A false result also puts off the end of a full line. With a limit of 10 and a length of
        // 9.9, a movement of 0.3 is still accepted whole, giving 10.2; the line then ends at the
        // next movement of at least 0.05, or when the finger lifts.
        if (touch.Phase is TouchPhase.Moved or TouchPhase.Resting && _isDrawing && !Continue(place, isFull))
            return;
        if (_isDrawing && (isFull || touch.Phase is TouchPhase.Ended or TouchPhase.Canceled))
            FinalizeDrawing();
    }

    /// <summary>A button of the game screen, for example.</summary>
    private bool IsOverScreen(Vector2 position)
    {
        HitTest.FindAll(position, _hits);
        return _hits.Exists(hit => hit.SceneObject.GetInParents<SaveThePiggyStageView>() == null);
    }

    private void Begin(Vector2 place)
    {
        HideHint();
        _lineView.ClearLine();
        _isDrawing = true;
        _hasDrawingStarted = false;
        _lastValidPoint = place;
        _blockerEntryPointIndex = 0;
        // A touch that begins inside a blocker adds no point. The line then starts where the
        // finger first comes out.
        _hasEnteredBlocker = _world.OverlapPoint(place, DrawBlockers);
        if (!_hasEnteredBlocker)
            _lineView.AddValidPoint(place);
    }

    /// <returns>Whether the line may end with this movement.</returns>
    private bool Continue(Vector2 place, bool isFull)
    {
        var isBlocked = _world.OverlapPoint(place, DrawBlockers);
        // Comes before the check for tiny movements, because the finger may leave the blocker very
        // close to the last valid point.
        if (!isBlocked && _hasEnteredBlocker)
        {
            ComeOut(place);
            return false;
        }
        if (Vector2.Distance(_lastValidPoint, place) < Tolerance)
            return false;
        if (isBlocked)
        {
            // Set only on entering, so the red preview keeps starting from the same point while
            // the finger moves about inside.
            if (!_hasEnteredBlocker)
                _blockerEntryPointIndex = _lineView.ValidPointCount - 1;
            _hasEnteredBlocker = true;
            _lineView.UpdateInvalidPreview(_lastValidPoint, place, _blockerEntryPointIndex);
        }
        else if (!isFull)
        {
            Accept(place);
            if (_lineView.CurrentLineLength >= MinLineLength)
                AnnounceDrawing();
        }
        return true;
    }

    /// <summary>The line goes on only if nothing lies between.</summary>
    private void ComeOut(Vector2 place)
    {
        // If something lies between, _hasEnteredBlocker stays true and each later movement to a
        // free place tries again. Without any points there is nothing to join, so the cast is
        // skipped.
        if (_lineView.ValidPointCount > 0 && _world.LineCast(_lastValidPoint, place, DrawBlockers))
        {
            _lineView.UpdateInvalidPreview(_lastValidPoint, place, _blockerEntryPointIndex);
            return;
        }
        _hasEnteredBlocker = false;
        _lineView.TrimToValidPoints();
        Accept(place);
    }

    private void Accept(Vector2 place)
    {
        _lineView.AddValidPoint(place);
        _lastValidPoint = place;
        // Publishes the length after each accepted place, so the stage state follows the line as
        // it grows.
        _stageState!.CurrentLineLength.Value = _lineView.CurrentLineLength;
    }

    /// <summary>The hint and the exit disappear now, so a slip of the finger must not get here.</summary>
    private void AnnounceDrawing()
    {
        if (!_hasDrawingStarted)
            SignalBus.Get<SaveThePiggyDrawingStartedSignal>().Invoke();
        _hasDrawingStarted = true;
    }

    /// <summary>Too short a line was a slip of the finger.</summary>
    private void FinalizeDrawing()
    {
        // Movements left over from this touch are now ignored; only a new touch can begin another
        // line.
        _isDrawing = false;
        _hasEnteredBlocker = false;
        _lineView.TrimToValidPoints();
        var length = _lineView.CurrentLineLength;
        if (length < MinLineLength)
        {
            _lineView.ClearLine();
            _stageState!.CurrentLineLength.Value = 0;
            return;
        }
        // Needed for a line that reached its length on coming out of a blocker, since ComeOut
        // doesn't announce it. Otherwise this does nothing.
        AnnounceDrawing();
        // Built before the signal, so its listeners find the collider in place. They receive a
        // copy of the points, which a later ClearLine doesn't empty.
        _lineView.CreatePhysicsCollider();
        SignalBus.Get<SaveThePiggyDrawingCompleteSignal>().Invoke(
            new LineData(_lineView.GetValidPointsAsVector2(), length, IsValid: true, Color.Black));
    }

    private void ShowHint(bool success)
    {
        if (!success)
            return;
        _hintLineView.ClearLine();
        // The points pass through AddValidPoint, so those nearer than 0.05 to the one before are
        // left out. Without a hint line, nothing is drawn.
        _stageState?.StageData.HintLine?.Points?.ForEach(_hintLineView.AddValidPoint);
        _isHintVisible = true;
    }

    private void HideHint()
    {
        if (_isHintVisible)
            _hintLineView.ClearLine();
        _isHintVisible = false;
    }
}
