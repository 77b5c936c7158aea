using System.Globalization;

namespace Nelvora.Engine.Audio;

/// <summary>
/// A sound or a piece of music as text. Each part names an instrument, its loudness, where it stands (-1 left to 1 right)
/// and how often it is played; then come its notes, each a step long: "marimba 0.5 -0.3 x4: c5.. e5 -. a4+c5 c4>g4".
/// A point makes a note one step longer, "-" is a rest and "-16" a long one, "+" joins a chord, ">" glides; bars may be
/// parted with "|". A phrase that comes again has a name of its own; "theme-12" plays it an octave lower.
/// </summary>
public sealed record Score
{
    /// <summary>Seconds.</summary>
    public required float Step { get; init; }
    public required List<string> Parts { get; init; }

    /// <summary>Notes by the names that the parts call them.</summary>
    public Dictionary<string, string> Phrases { get; init; } = [];

    /// <summary>Seconds that the last note may ring on; a loop rings into its own beginning instead.</summary>
    public float Ring { get; init; } = 0.4f;
    public bool Loops { get; init; }

    /// <summary>Decibels, as <see cref="Audio.Loudness"/> measures them.</summary>
    public float Loudness { get; init; } = -16;

    /// <summary>Seconds between repeats, each softer by the share.</summary>
    public float EchoDelay { get; init; }
    public float EchoShare { get; init; } = 0.3f;

    /// <summary>The strength of the echo.</summary>
    public float Room { get; init; }

    /// <summary>Reads the whole score at once, so that a wrong note is reported immediately.</summary>
    public SoundClip ToClip(string name)
    {
        var parts = Parts.ConvertAll(text => ScorePart.Read(text, Phrases, name));
        var seconds = parts.Max(part => part.Steps * part.Times) * Step + (Loops ? 0 : Ring);
        return new SoundClip(name, seconds, () => Render(parts, seconds));
    }

    private float[] Render(List<ScorePart> parts, float seconds)
    {
        var synth = new Synth(seconds) { WrapsAround = Loops };
        foreach (var part in parts)
        {
            for (var time = 0; time < part.Times; time++)
                part.Play(synth, time * part.Steps, Step, isMusic: Loops);
        }
        if (EchoDelay > 0)
            synth.Echo(EchoDelay, EchoShare);
        if (Room > 0)
            synth.InRoom(Room);
        return synth.Render(Loudness);
    }
}

/// <summary>One line of a score.</summary>
internal sealed class ScorePart
{
    /// <summary>Hands play a little softer between the beats, and a chord from its lowest string to its highest.</summary>
    private const float BetweenBeats = 0.82f, StringSeconds = 0.009f;

    private readonly record struct Note(int Start, int Length, float Key, float LastKey, int String);

    private readonly List<Note> _notes = [];
    private Dictionary<string, string> _phrases = [];
    private Instrument _instrument = Instruments.Marimba;
    private float _volume = 0.5f, _pan;

    public int Steps { get; private set; }
    public int Times { get; private set; } = 1;

    public static ScorePart Read(string text, Dictionary<string, string> phrases, string source)
    {
        var part = new ScorePart { _phrases = phrases };
        try
        {
            var colon = text.IndexOf(':');
            part.ReadHead(text[..colon].Split(' ', StringSplitOptions.RemoveEmptyEntries));
            part.ReadPhrase(text[(colon + 1)..], 0);
            return part;
        }
        catch (Exception error) when (error is FormatException or ArgumentException or KeyNotFoundException or IndexOutOfRangeException)
        {
            throw new BadInputException($"{source}: \"{text}\" can't be played: {error.Message}", error);
        }
    }

    public void Play(Synth synth, int firstStep, float step, bool isMusic)
    {
        foreach (var note in _notes)
        {
            var length = note.Length * step;
            var start = (firstStep + note.Start) * step + (isMusic ? note.String * StringSeconds : 0);
            var volume = _volume * (isMusic && note.Start % 2 != 0 ? BetweenBeats : 1);
            if (note.Key == note.LastKey)
                synth.Note(_instrument, note.Key, start, length, volume, _pan);
            else
                synth.Glide(_instrument, note.Key, note.LastKey, start, length, volume, _pan);
        }
    }

    private void ReadHead(string[] words)
    {
        _instrument = Instruments.ByName[words[0]];
        var numbers = words[1..].Where(word => word[0] != 'x').Select(Number).ToArray();
        _volume = numbers.ElementAtOrDefault(0) is var volume and > 0 ? volume : _volume;
        _pan = numbers.ElementAtOrDefault(1);
        if (Array.Find(words, word => word[0] == 'x' && char.IsAsciiDigit(word[^1])) is { } times)
            Times = (int)Number(times[1..]);
    }

    private void ReadPhrase(string text, float higher)
    {
        foreach (var token in text.Split([' ', '|'], StringSplitOptions.RemoveEmptyEntries))
        {
            var end = token.AsSpan(1).IndexOfAny('+', '-') + 1;
            if (_phrases.TryGetValue(end > 0 ? token[..end] : token, out var phrase))
                ReadPhrase(phrase, higher + (end > 0 ? Number(token[end..]) : 0));
            else
                ReadNotes(token, higher);
        }
    }

    private void ReadNotes(string token, float higher)
    {
        var name = token.TrimEnd('.');
        var isRest = name[0] == '-';
        var length = (isRest && name.Length > 1 ? (int)Number(name[1..]) : 1) + token.Length - name.Length;
        if (!isRest)
        {
            foreach (var (index, voice) in name.Split('+').Index())
            {
                var glide = voice.Split('>');
                _notes.Add(new Note(Steps, length, KeyOf(glide[0]) + higher, KeyOf(glide[^1]) + higher, index));
            }
        }
        Steps += length;
    }

    /// <summary>c4, the middle of the keyboard, is 60. # and b follow the letter.</summary>
    private static float KeyOf(string name)
    {
        var half = "c d ef g a b".IndexOf(name[0]);
        if (half < 0)
            throw new FormatException($"there is no note \"{name}\"");
        var (sign, octave) = name[1] switch { '#' => (1, name[2..]), 'b' => (-1, name[2..]), _ => (0, name[1..]) };
        return 12 + half + sign + 12 * Number(octave);
    }

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
