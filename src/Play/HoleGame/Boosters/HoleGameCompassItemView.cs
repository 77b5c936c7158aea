using Nelvora.Engine.Drawing;
using Nelvora.Engine.Views;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.HoleGame.Runtime.View;

/// <summary>Points to something on the board, with its picture: from the edge of the screen, or from above when it is in sight.</summary>
public sealed class HoleGameCompassItemView : Component, IEachFrame
{
    private const float Size = 150, CursorHeight = 96, HopHeight = 34, NudgeLength = 20, HopsASecond = 1.6f;

    private readonly SceneObject _upright;
    private readonly Image _thumbnail;
    private readonly RectTransform _cursor, _arrow;
    private readonly ScenarioBase _cursorModeIdle, _compassItemModeIdle;
    private bool _isInCursorMode;

    [Template("CompassItem")]
    public HoleGameCompassItemView()
    {
        SceneObject arrow, cursor;
        Group(Size, Size,
            arrow = Group(Size, Size, Icon("pointer", Size).At(0, 0)),
            cursor = Icon("cursor", 124).At(0, CursorHeight).Off(),
            _upright = Group(0, 0, _thumbnail = Icon("star", 78).At(0, 0)))
            .With(this);
        _cursor = (RectTransform)cursor.Transform;
        _arrow = (RectTransform)arrow.Transform;
        _compassItemModeIdle = [Hide(cursor), Show(arrow, _upright)];
        _cursorModeIdle = [Hide(arrow, _upright), Show(cursor)];
    }

    /// <summary>The index of the item on the board; 0 for anything else.</summary>
    public int TargetIndex { get; private set; }

    public void Initialize(int targetIndex, Sprite? thumbnail)
    {
        TargetIndex = targetIndex;
        _thumbnail.Sprite = thumbnail;
    }

    public void SetCursorState(bool isInCursorMode)
    {
        if (_isInCursorMode == isInCursorMode)
            return;
        _isInCursorMode = isInCursorMode;
        (isInCursorMode ? _cursorModeIdle : _compassItemModeIdle).Execute();
    }

    /// <summary>Turns the arrow. The picture stays upright.</summary>
    public void SetRotation(Quaternion rotation)
    {
        Transform.Rotation = rotation;
        _upright.Transform.Rotation = Quaternion.Identity;
    }

    /// <summary>Lets the pointer hop above a thing in sight, or bounce against the edge of the screen behind which a hidden one lies.</summary>
    public void EachFrame()
    {
        var height = MathF.Abs(MathF.Sin((float)(GameHost.Current.Clock.Now * HopsASecond % 1) * MathF.PI));
        if (_isInCursorMode)
            _cursor.MotionOffset = new Vector2(0, height * HopHeight);
        else
            _arrow.MotionOffset = Placing.RectOf(_upright).MotionOffset = new Vector2(0, height * NudgeLength);
    }

    protected override void OnWake() => _compassItemModeIdle.Execute();
}
