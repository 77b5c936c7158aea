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
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.HoleGame.Runtime.View;

/// <summary>
/// The sign above a gate or a chest: what it asks for, and how much of that has been swallowed. It is hidden until its group needs it.
/// </summary>
public sealed class HoleGameGoalBlockerIndicatorView : GameView
{
    public const string GoalTrackerFormat = "{0}/{1}";
    private const string Sign = "goal sign", LockedSign = "goal sign with a lock";
    private const float PictureSize = 1.22f, Gap = 0.26f, Tilt = 45, DigitWidth = 0.6f;

    private static readonly Vector3 TowardsCamera = new(0, 0.15f, -0.35f);

    private readonly BoardMesh _renderer = new(), _goalIndicatorSprite = new() { IsAwake = true };
    private readonly BoardText _goalIndicatorText = new() { Size = 1, Depth = 0, Tint = Ink.Top };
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
        sign.Add(Part(_goalIndicatorText, new Vector3(0, -0.29f, -0.1f)));
        sign.Add(Part(_goalIndicatorSprite, default));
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

    private static SceneObject Part(Component part, Vector3 place)
    {
        var holder = new SceneObject(part.GetType().Name);
        holder.Transform.LocalPosition = place;
        holder.Add(part);
        return holder;
    }

    private void ShowSign()
    {
        var digits = $"{_goalTarget}".Length;
        var (board, name) = (GameHost.Current.Part<BoardRenderer>(), $"{(HasLock ? LockedSign : Sign)} {digits}");
        if (!board.HasShape(name))
        {
            var width = 2.7f + 2 * digits * DigitWidth;
            var sign = new MeshBuilder()
                .Extrude(MeshBuilder.RoundedRectangle(width, 1.5f, 0.5f), 0.14f, 0.04f, "FFFFFF")
                .At(0, 0, 0.03f).Extrude(MeshBuilder.RoundedRectangle(width + 0.3f, 1.8f, 0.62f), 0.14f, 0.04f, "8C5BE8");
            board.AddShape(name, (HasLock ? AddLock(sign) : sign).Build());
        }
        _renderer.Shape = name;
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
        // Seen from above, tall things look shorter, and their feet stand below them.
        var height = MathF.Max(0.75f * box.Size.Y, 0.55f * (box.Size.Y + box.Size.Z));
        var scale = PictureSize / MathF.Max(height, MathF.Max(box.Size.X, box.Size.Z));
        _goalIndicatorSprite.Transform.LocalScale = new Vector3(scale);
        // The thing's middle comes to the sign's, and from there towards the camera, until all of it is in front.
        var middle = Vector3.Transform(box.Center * scale, _goalIndicatorSprite.Transform.LocalRotation);
        _goalIndicatorSprite.Transform.LocalPosition = (box.Size.Y + box.Size.Z) * scale * TowardsCamera - middle;
    }

    private void ShowProgress(int progress)
    {
        _goalIndicatorText.Value = string.Format(GoalTrackerFormat, Math.Min(progress, _goalTarget), _goalTarget);
        // The picture and the number stand in the sign's middle together.
        var (picture, text) = (_goalIndicatorSprite.Transform, _goalIndicatorText.Transform);
        text.LocalPosition = text.LocalPosition with { X = (PictureSize + Gap) / 2 };
        picture.LocalPosition = picture.LocalPosition with { X = -(_goalIndicatorText.Width + Gap) / 2 };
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
