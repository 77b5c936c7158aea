/*
 * Collects typed characters in a string and mirrors it into a label, either escaped with a
 * blinking cursor or replaced by a placeholder. Focus starts with a click, and while it lasts
 * EachFrame applies typed characters, then Backspace, then Enter. Edits pass through the Value
 * setter, which cuts to MaxLength, redraws the label and raises Changed.
 */
using System.Text;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Scenes;
using Raylib_cs;

namespace Nelvora.Engine.Canvases;

/// <summary>
/// One line of text that the player types. It receives the keys from a click on it until Enter, or until the player touches something else.
/// </summary>
public sealed class TextField : Control, IClickTarget, IEachFrame
{
    private float _blink;

    public required Text Label { get; init; }
    public string Placeholder { get; set; } = "";
    public int MaxLength { get; set; } = 100;
    public bool HasFocus { get; private set; }

    /// <summary>False if there is nothing to see, such as only spaces.</summary>
    public bool ShowsLetters => Value.EnumerateRunes().Any(static letter => Fonts.Pick(letter.Value).Draws(letter.Value));

    public event Action<string>? Changed;
    public event Action<string>? Submitted;

    public string Value
    {
        get;
        // With MaxLength 5 and an emoji in places 4 and 5, value[5] is its low half, so only the
        // first 4 places are kept.
        set
        {
            // An emoji takes two places, and stays whole or goes.
            var next = value.Length <= MaxLength ? value : value[..(char.IsLowSurrogate(value[MaxLength]) ? MaxLength - 1 : MaxLength)];
            // Compared after the cut, so typing into a full field raises no Changed.
            if (next == field)
                return;
            field = next;
            Show();
            Changed?.Invoke(next);
        }
    } = "";

    private static FontChain Fonts => GameHost.Current.Part<CanvasRenderer>().Fonts;

    /// <summary>
    /// A click while the control can't interact takes the focus away.
    /// </summary>
    public void OnPointerClick(PointerEvent pointer) => Focus(CanInteract);

    public void Focus(bool focus)
    {
        HasFocus = focus;
        _blink = 0;
        Show();
    }

    public void EachFrame()
    {
        if (!HasFocus)
            return;
        var keys = GameHost.Current.Part<KeyInput>();
        // Control characters are dropped here because Backspace and Enter are handled as keys
        // below.
        var typed = string.Concat(keys.Typed.EnumerateRunes().Where(static letter => !Rune.IsControl(letter) && Fonts.Has(letter.Value)));
        if (typed.Length > 0)
            Value += typed;
        // A surrogate pair goes as one: "a" plus an emoji has length 3 and becomes 1.
        if (keys.WasPressed(KeyboardKey.Backspace) && Value.Length > 0)
            Value = Value[..^(Value.Length > 1 && char.IsLowSurrogate(Value[^1]) ? 2 : 1)];
        // Comes after the typing, so characters of the same frame are part of what is submitted.
        if (keys.WasPressed(KeyboardKey.Enter))
            Submit();
        _blink = (_blink + GameHost.Current.Clock.UnscaledDelta) % 1;
        Show();
    }

    protected override void OnEnable()
    {
        GameHost.Current.Part<Pointer>().TouchedDown += LoseFocus;
        Show();
    }

    protected override void OnDisable()
    {
        GameHost.Current.Part<Pointer>().TouchedDown -= LoseFocus;
        HasFocus = false;
    }

    private void LoseFocus(PointerEvent pointer)
    {
        // A touch on nothing has a null Pressed and also ends the focus; a touch on a child of
        // this object keeps it.
        if (HasFocus && pointer.Pressed != SceneObject && pointer.Pressed?.IsBelow(SceneObject) != true)
            Focus(false);
    }

    private void Submit()
    {
        // Focus ends before the event, so a handler that calls Focus(true) keeps it.
        Focus(false);
        Submitted?.Invoke(Value);
    }

    private void Show()
    {
        // Label reads tags, so the value is escaped to show typed tags as plain letters.
        var shown = Markup.Escape(Value);
        var cursor = _blink < 0.5f ? "|" : " ";
        Label.Value = HasFocus ? shown + cursor : Value.Length > 0 ? shown : Placeholder;
        Label.Tint = Label.Tint with { A = Value.Length > 0 || HasFocus ? 1 : 0.5f };
    }
}
