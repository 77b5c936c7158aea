using System.Numerics;
using Common.ScenarioEditor;
using Modules.HoleGame.Runtime.Blockers.Data;
using Modules.HoleGame.Runtime.Blockers.Signals;
using Modules.HoleGame.Runtime.Data;
using Nelvora.Core.Signals;
using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Look;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;

namespace Modules.HoleGame.Runtime.View;

/// <summary>
/// The sign above a gate or a chest: what it asks for, and how much of that has been swallowed. It is hidden until its group needs it.
/// </summary>
public sealed class HoleGameGoalBlockerIndicatorView : GameView
{
    public const string GoalTrackerFormat = "{0}/{1}";
    private const float PictureSize = 1.1f, Tilt = 45, UsualSize = 1.1f, DigitWidth = 0.64f, Gap = 0.3f, Margin = 0.4f, LeastWidth = 3.9f;

    private readonly BoardMesh _renderer = new(), _goalIndicatorSprite = new() { IsAwake = true };
    private readonly BoardText _goalIndicatorText = new() { Size = UsualSize, Tint = Color.Hex("5B2D9C") };
    private readonly ScenarioBase _completedScenario;
    private IHoleGameConfiguration? _configuration;
    private HoleGameBlockerType _blockerType;
    private int _goalTarget, _blockerGroupId;
    private bool _hasLeft;

    public HoleGameGoalBlockerIndicatorView()
    {
        var sign = new SceneObject("goal indicator") { Active = false };
        sign.Transform.LocalAngles = new Vector3(Tilt, 0, 0);
        sign.Add(_renderer);
        sign.Add(Part(_goalIndicatorText));
        sign.Add(Part(_goalIndicatorSprite));
        sign.With(this);
        Scenario completed =
        [
            Call(() => GameHost.Current.Part<BoardRenderer>().Effects.Burst(Transform.Position, Bursts.Grow)),
            Call(async () => await Transform.ScaleTo(0, 0.3f).Ease(Ease.InBack)),
            Call(() => SceneObject.Active = false),
        ];
        _completedScenario = completed;
    }

    /// <summary>The picture for the compass. Without one, the compass shows the item that is asked for.</summary>
    public Sprite? BlockerTargetSprite { get; init; }

    /// <summary>A gate wears the lock that is also beside the counter on the play screen.</summary>
    private bool HasLock => _blockerType == HoleGameBlockerType.Gate;

    /// <summary>The room for the longest count.</summary>
    private float TextWidth => string.Format(GoalTrackerFormat, _goalTarget, _goalTarget).Length * DigitWidth;
    private float ContentWidth => PictureSize + Gap + TextWidth;

    [Inject]
    public void Inject(IHoleGameConfiguration? configuration) => _configuration = configuration;

    public void Initialize(HoleGameGoalBlockerGroupData group)
    {
        _blockerType = group.BlockerType;
        _blockerGroupId = group.BlockerGroupId;
        _goalTarget = group.BlockerGoalAmount;
        SceneObject.Active = true;
        ShowSign();
        ShowPicture(group.BlockerGoalType);
        ShowProgress(group.GoalProgress);
        Listen<GoalBlockerProgressSignal>(OnProgress, _blockerType);
        Listen<GoalBlockerShowCompletedAnimationSignal>(OnCompletedShown);
    }

    public Bounds GetViewBounds() => _renderer.Bounds;

    /// <summary>Lets the sign burst, before the blocker below it gives way.</summary>
    public void Leave()
    {
        if (_hasLeft || !SceneObject.Active)
            return;
        _hasLeft = true;
        _completedScenario.ExecuteSafe();
    }

    private static SceneObject Part(Component part)
    {
        var holder = new SceneObject(part.GetType().Name);
        holder.Add(part);
        return holder;
    }

    private void ShowSign()
    {
        var width = MathF.Max(LeastWidth, ContentWidth + 2 * Margin);
        var (board, name) = (GameHost.Current.Part<BoardRenderer>(), $"goal sign {width:0.00}{(HasLock ? " with a lock" : "")}");
        if (!board.HasShape(name))
        {
            var sign = new MeshBuilder()
                .Extrude(MeshBuilder.RoundedRectangle(width, 1.5f, 0.5f), 0.14f, 0.04f, "FFFFFF")
                .At(0, 0, 0.03f).Extrude(MeshBuilder.RoundedRectangle(width + 0.3f, 1.8f, 0.62f), 0.14f, 0.04f, "8C5BE8");
            board.AddShape(name, (HasLock ? AddLock(sign) : sign).Build());
        }
        _renderer.Shape = name;
        _goalIndicatorText.Transform.LocalPosition = new Vector3((ContentWidth - TextWidth) / 2, -0.32f, -0.2f);
    }

    /// <summary>Adds a padlock that hangs on the upper rim.</summary>
    private static MeshBuilder AddLock(MeshBuilder sign)
    {
        var bow = Enumerable.Range(0, 13)
            .Select(static i => MathF.SinCos(i * MathF.PI / 12))
            .Select(static way => new Vector3(way.Cos * 0.32f, 0.3f + way.Sin * 0.42f, 0))
            .ToArray();
        return sign
            .At(0, 1.1f, -0.1f).Sweep(bow, [.. bow.Select(static _ => 0.12f)], "C9D0EE")
            .At(0, 1.1f, -0.12f).Extrude(MeshBuilder.RoundedRectangle(1.24f, 0.96f, 0.24f), 0.2f, 0.04f, "454A7D")
            .At(0, 1.1f, -0.2f).Extrude(MeshBuilder.RoundedRectangle(1.04f, 0.76f, 0.16f), 0.2f, 0.04f, "C3CBEC")
            .At(0, 1.1f, -0.28f).Extrude(MeshBuilder.RoundedRectangle(0.2f, 0.36f, 0.09f), 0.2f, 0.02f, "3A3F70");
    }

    /// <summary>Shows the item that is asked for as a small model.</summary>
    private void ShowPicture(string? itemId)
    {
        if (itemId == null || _configuration?.GetCachedConfig(itemId) is not { LoadedMesh: { } shape } look)
            return;
        var box = GameHost.Current.Part<BoardRenderer>().BoundsOf(shape);
        _goalIndicatorSprite.Shape = shape;
        // Tilted as things on the ground are, so that flat ones are seen from above.
        _goalIndicatorSprite.Transform.LocalAngles = new Vector3(-Tilt, 0, 0);
        _goalIndicatorSprite.Tint = look.LoadedMaterials is [{ Paints: [var paint, ..] }, ..] ? paint.Color : Color.White;
        var scale = PictureSize / MathF.Max(box.Size.X, MathF.Max(box.Size.Y, box.Size.Z));
        _goalIndicatorSprite.Transform.LocalScale = new Vector3(scale);
        // Its middle, not its foot, is as high as that of the count.
        _goalIndicatorSprite.Transform.LocalPosition = new Vector3((PictureSize - ContentWidth) / 2, 0, -0.5f)
            - Vector3.Transform(box.Center * scale, _goalIndicatorSprite.Transform.LocalRotation);
    }

    private void ShowProgress(int progress)
    {
        _goalIndicatorText.Value = string.Format(GoalTrackerFormat, Math.Min(progress, _goalTarget), _goalTarget);
    }

    private void OnProgress(GoalBlockerProgressPayload news)
    {
        if (news.BlockerGroupId == _blockerGroupId)
            ShowProgress(news.NewProgress);
    }

    private void OnCompletedShown(HoleGameBlockerType blockerType, int blockerGroupId)
    {
        if ((blockerType, blockerGroupId) != (_blockerType, _blockerGroupId))
            return;
        SignalBus.Get<GoalBlockerShowCompletedAnimationSignal>().Unsubscribe(OnCompletedShown);
        Leave();
    }
}
