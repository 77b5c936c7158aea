namespace Nelvora.Backend.Sockets;

/// <param name="Number">Grows with each note.</param>
/// <param name="Text">Only the beginning of a long text.</param>
internal sealed record Note(long Number, DateTimeOffset Time, string Player, bool IsIncoming, string What, int Length, string Text);

/// <summary>Keeps the last messages for the status page.</summary>
internal sealed class Journal(TimeProvider clock)
{
    private const int Kept = 100, LongestText = 2000;

    private readonly Queue<Note> _notes = [];
    private long _number;

    public Note[] Last
    {
        get
        {
            lock (_notes)
                return [.. _notes.Reverse()];
        }
    }

    public void Write(string player, bool isIncoming, string what, string text)
    {
        lock (_notes)
        {
            _notes.Enqueue(new Note(
                ++_number, clock.GetUtcNow(), player, isIncoming, what, text.Length,
                text.Length > LongestText ? text[..LongestText] + " …" : text));
            if (_notes.Count > Kept)
                _notes.Dequeue();
        }
    }
}
