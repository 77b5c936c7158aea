using System.Globalization;

namespace Nelvora.Engine.Audio;

/// <summary>
/// A sound or a piece of music as text. Each part names an instrument, its loudness, where it stands (-1 left to 1 right)
/// and how often it is played; then come its notes, each a step long: "marimba 0.5 -0.3 x4: c5.. e5 -. a4+c5 c4>g4".
/// A point makes a note one step longer, "-" is a rest and "-16" a long one, "+" joins a chord, ">" glides; bars may be
/// parted with "|".
/// </summary>
public sealed record Score
{
    /// <summary>Seconds.</summary>
    public required float Step { get; init; }
    public required List<string> Parts { get; init; }

    /// <summary>Seconds that the last note may ring on; a loop rings into its own beginning instead.</summary>
    public float Ring { get; init; } = 0.4f;
    public bool Loops { get; init; }

    /// <summary>Decibels, as <see cref="Audio.Loudness"/> measures them.</summary>
    public float Loudness { get; init; } = -16;

    /// <summary>Seconds between repeats, each softer by the share.</summary>
    public float EchoDelay { get; init; }
    public float EchoShare { get; init; } = 0.3f;

    /// <summary>Read at once, so that a wrong note tells itself.</summary>
    public SoundClip ToClip(string name)
    {
        var parts = Parts.ConvertAll(text => ScorePart.Read(text, name));
        var seconds = parts.Max(part => part.Steps * part.Times) * Step + (Loops ? 0 : Ring);
        return new SoundClip(name, seconds, () => Render(parts, seconds));
    }

    private float[] Render(List<ScorePart> parts, float seconds)
    {
        var synth = new Synth(seconds) { WrapsAround = Loops };
        foreach (var part in parts)
        {
            for (var time = 0; time < part.Times; time++)
                part.Play(synth, time * part.Steps, Step);
        }
        if (EchoDelay > 0)
            synth.Echo(EchoDelay, EchoShare);
        return synth.Render(Loudness);
    }
}

/// <summary>One line of a score.</summary>
internal sealed class ScorePart
{
    private readonly record struct Note(int Start, int Length, float Key, float LastKey);

    private readonly List<Note> _notes = [];
    private Instrument _instrument = Instruments.Marimba;
    private float _volume = 0.5f, _pan;

    public int Steps { get; private set; }
    public int Times { get; private set; } = 1;

    public static ScorePart Read(string text, string source)
    {
        var part = new ScorePart();
        try
        {
            var colon = text.IndexOf(':');
            part.ReadHead(text[..colon].Split(' ', StringSplitOptions.RemoveEmptyEntries));
            foreach (var token in text[(colon + 1)..].Split([' ', '|'], StringSplitOptions.RemoveEmptyEntries))
                part.ReadNotes(token);
            return part;
        }
        catch (Exception error) when (error is FormatException or ArgumentException or KeyNotFoundException or IndexOutOfRangeException)
        {
            throw new BadInputException($"{source}: \"{text}\" can't be played: {error.Message}", error);
        }
    }

    public void Play(Synth synth, int firstStep, float step)
    {
        foreach (var note in _notes)
        {
            var length = note.Length * step;
            var start = (firstStep + note.Start) * step;
            if (note.Key == note.LastKey)
                synth.Note(_instrument, note.Key, start, length, _volume, _pan);
            else
                synth.Glide(_instrument, note.Key, note.LastKey, start, length, _volume, _pan);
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

    private void ReadNotes(string token)
    {
        var name = token.TrimEnd('.');
        var isRest = name[0] == '-';
        var length = (isRest && name.Length > 1 ? (int)Number(name[1..]) : 1) + token.Length - name.Length;
        if (!isRest)
        {
            foreach (var voice in name.Split('+'))
            {
                var glide = voice.Split('>');
                _notes.Add(new Note(Steps, length, KeyOf(glide[0]), KeyOf(glide[^1])));
            }
        }
        Steps += length;
    }

    /// <summary>c4 is the middle of the keyboard, 60; # and b stand after the letter.</summary>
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
