/*
 * Gathers the keys and characters of one frame from two sources, scripted queues and the window,
 * into one set and one string. Attach runs Read in the input phase; Press and Type only fill
 * queues, which the next Read empties, so scripted input shows from that frame until the following
 * Read.
 */
using Nelvora.Engine.Hosting;
using Raylib_cs;

namespace Nelvora.Engine.Inputs;

/// <summary>Keys of the keyboard. Escape, or a phone's back key, is "back".</summary>
public sealed class KeyInput : IHostPart
{
    private readonly HashSet<KeyboardKey> _pressed = [];
    private readonly Queue<KeyboardKey> _script = new();
    private readonly Queue<char> _typedScript = new();

    /// <summary>Characters typed in this frame.</summary>
    public string Typed { get; private set; } = "";

    public event Action? BackPressed;

    /// <summary>The back key is down in this frame, whenever it was pressed.</summary>
    public bool IsBackHeld { get; private set; }

    public void Attach(GameHost host) => host.On(FramePhase.Input, () => Read(host.Window is { IsOpen: true }));

    public bool WasPressed(KeyboardKey key) => _pressed.Contains(key);

    /// <summary>Used by tests and scripted players.</summary>
    public void Press(KeyboardKey key) => _script.Enqueue(key);

    public void Type(string text)
    {
        foreach (var character in text)
            _typedScript.Enqueue(character);
    }

    private void Read(bool hasWindow)
    {
        // Emptied before anything is added, so that a press counts for a single frame.
        _pressed.Clear();
        Typed = "";
        while (_script.TryDequeue(out var key))
            _pressed.Add(key);
        while (_typedScript.TryDequeue(out var character))
            Typed += character;
        if (hasWindow)
            ReadWindow();
        // Scripted presses count too, and both keys in one frame raise the event once.
        var isBackPressed = _pressed.Contains(KeyboardKey.Escape) || _pressed.Contains(KeyboardKey.Back);
        IsBackHeld = isBackPressed || (hasWindow && (Raylib.IsKeyDown(KeyboardKey.Escape) || Raylib.IsKeyDown(KeyboardKey.Back)));
        if (isBackPressed)
            BackPressed?.Invoke();
    }

    private void ReadWindow()
    {
        // Raylib hands out one queued key per call and 0 when none is left, so several presses in
        // a frame need the loop.
        for (var key = Raylib.GetKeyPressed(); key != 0; key = Raylib.GetKeyPressed())
            _pressed.Add((KeyboardKey)key);
        // The queue above leaves out repeats; this lets a held backspace go on deleting.
        if (Raylib.IsKeyPressedRepeat(KeyboardKey.Backspace))
            _pressed.Add(KeyboardKey.Backspace);
        // A code point above 0xFFFF adds two chars to the string.
        for (var code = Raylib.GetCharPressed(); code != 0; code = Raylib.GetCharPressed())
            Typed += char.ConvertFromUtf32(code);
    }
}
