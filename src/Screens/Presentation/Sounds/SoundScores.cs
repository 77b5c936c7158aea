using Nelvora.Engine;
using Nelvora.Engine.Audio;
using Nelvora.Engine.Storage;

namespace Nelvora.Game.Presentation.Sounds;

/// <summary>The scores of one file. Each is rendered once in a process: clips hold no state of a run.</summary>
/// <param name="isPrepared">If true, sounds are rendered when they are first requested, since an effect must be ready when it is played.</param>
public sealed class SoundScores(string file, bool isPrepared)
{
    public static readonly SoundScores Effects = new("sounds/effects", isPrepared: true);
    public static readonly SoundScores Music = new("sounds/music", isPrepared: false);

    private readonly Dictionary<string, SoundClip> _clips = [];
    private Dictionary<string, Score>? _scores;

    public IEnumerable<string> Names => Scores.Keys;

    private Dictionary<string, Score> Scores => _scores ??=
        GameHost.Current.Part<ContentResources>().Load<Dictionary<string, Score>>(file)
            ?? throw new BadInputException($"{file}.json is missing in the game's content");

    /// <summary>Reads the scores, unless that has already happened. Doesn't render any.</summary>
    public void Prepare() => _ = Scores;

    public SoundClip this[string name]
    {
        get
        {
            if (_clips.TryGetValue(name, out var known))
                return known;
            if (!Scores.TryGetValue(name, out var score))
                throw new BadInputException($"{file}.json has no sound named \"{name}\"");
            var clip = _clips[name] = score.ToClip(name);
            if (isPrepared)
                GameHost.Current.Part<AudioPlayer>().Prepare(clip);
            return clip;
        }
    }
}
