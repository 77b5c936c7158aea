namespace Nelvora.Backend.Sockets;

internal sealed record Note(long Time, string Player, bool IsIncoming, string What, int Length);

/// <summary>The last messages, without what they said.</summary>
internal sealed class Journal(TimeProvider clock)
{
    private const int Kept = 50;

    private readonly Queue<Note> _notes = [];

    public Note[] Last
    {
        get
        {
            lock (_notes)
                return [.. _notes.Reverse()];
        }
    }

    public void Write(string player, bool isIncoming, string what, int length)
    {
        lock (_notes)
        {
            _notes.Enqueue(new Note(clock.GetUtcNow().ToUnixTimeSeconds(), player, isIncoming, what, length));
            if (_notes.Count > Kept)
                _notes.Dequeue();
        }
    }
}
