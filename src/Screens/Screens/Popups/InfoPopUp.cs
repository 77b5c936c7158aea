/*
 * Base of popups that explain something in a few lines of picture and text. The constructor builds
 * the tree and gives each line an element with its own start time. Each Activate runs the usual
 * opening of PopUp and, beside it, one sequence in which the lines grow in turn. Leave closes the
 * screen by its name and then calls back whoever opened it.
 */
using Nelvora.Engine.Motion;
using Nelvora.Game.Screens;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace UI.PopUpNs;

/// <summary>Explains in a few pictures, which grow one after the other.</summary>
public abstract class InfoPopUp : PopUp
{
    /// <summary>
    /// In seconds. Line i starts at 0.25 + i * 0.3, so the third starts at 0.85; as growing takes
    /// 0.35, each line still moves for 0.05 when the next begins.
    /// </summary>
    private const float FirstLine = 0.25f, BetweenLines = 0.3f;

    private readonly string _name;
    private readonly NelvoPassInfoPopUpElement[] _lines;
    private Sequence? _growing;

    /// <param name="name">The screen's.</param>
    /// <param name="place">Above the explanations.</param>
    /// <param name="lines">The lines that the popup tells.</param>
    protected InfoPopUp(string name, SceneObject place, params ReadOnlySpan<(string Picture, string Words)> lines)
    {
        _name = name;
        _lines = new NelvoPassInfoPopUpElement[lines.Length];
        var explanations = new SceneObject[lines.Length];
        for (var i = 0; i < lines.Length; i++)
            explanations[i] = Explanation(lines[i].Picture, lines[i].Words).With(_lines[i] = new() { startTime = FirstLine + i * BetweenLines });
        PopUpContainer = HowItWorks(place, Leave, explanations);
        Screen(BackGroundImage = Shade(), PopUpContainer).With(this);
    }

    public override string GetName() => _name;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        // A popup that is opened again may still have lines growing; two sequences would then
        // write the same scales.
        _growing?.Kill();
        _growing = Move.Sequence().For(SceneObject);
        foreach (var line in _lines)
        {
            // Shrinks the line at once, not at its start time, or it would stand there at full
            // size until its turn.
            line.Initialize();
            _growing.Insert(line.startTime, line.PlayAnimation());
        }
    }

    /// <summary>
    /// The callback runs after the request to close, and also when there is no screen manager.
    /// </summary>
    protected virtual void Leave()
    {
        UIContainer.Instance?.screenManager?.CloseScreen(_name);
        _screenArguments?.onCompleteAction?.Invoke();
    }
}

/// <summary>Grows at its moment while its popup explains something.</summary>
public sealed class NelvoPassInfoPopUpElement : Component
{
    /// <summary>Seconds from the popup's opening.</summary>
    public float startTime, duration = 0.35f;
    public float initialScale, finalScale = 1;
    public Ease animEase = Ease.OutBack;

    public void Initialize() => Placing.RectOf(this).MotionScale = new Vector2(initialScale);

    public Movement PlayAnimation()
    {
        var place = Placing.RectOf(this);
        // Starts from the scale that the place has when the movement reads it, so Initialize has
        // to come first. With OutBack the scale passes finalScale a little before it settles
        // there.
        return Move.Value(() => place.MotionScale, scale => place.MotionScale = scale, new Vector2(finalScale), duration, Mix.Of).Ease(animEase);
    }
}
