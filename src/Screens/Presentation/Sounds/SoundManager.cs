/*
 * Directs requests for short sounds to the units that play them. The constructor builds a
 * SoundFxUnit for each SoundFxType and one shared DynamicSoundFxUnit; Initialize then collects the
 * effect units and gives them their clips, and until it has run, UnitOf finds none. Requests by
 * type pass through UnitOf, which also applies the player's switch, while requests by clip go to
 * the shared unit. Button clicks come in through a static event between OnWake and OnDestroy.
 */
using Nelvora.Core;
using Nelvora.Engine.Audio;
using Nelvora.Engine.Views;

namespace Nelvora.Game.Presentation.Sounds;

/// <summary>All short sounds: the named effects, each with players of its own, and any other clip on shared ones.</summary>
public sealed class SoundManager : SceneSingleton<SoundManager>
{
    /// <summary>
    /// TileClick has its own clip and two variants, so three players are just enough to hold one
    /// each; with two, the last variant wouldn't be heard.
    /// </summary>
    private const int PlayersOfAnEffect = 3, SharedPlayers = 8;

    private readonly List<SoundFxUnit> soundEffects = [];
    private ISoundChoice _choice = null!;

    /// <summary>
    /// Looks up all the clips at once, before the constructor's body runs.
    /// </summary>
    public GameSoundsContainer gameSoundsContainer = new(name => SoundScores.Effects[name]);
    public DynamicSoundFxUnit? dynamicSoundFxUnit;

    [Template("SoundManager")]
    public SoundManager()
    {
        var root = new SceneObject("SoundManager");
        foreach (var type in Enum.GetValues<SoundFxType>())
            AddUnit(root, type.ToString(), players => new SoundFxUnit(type, players), PlayersOfAnEffect);
        dynamicSoundFxUnit = AddUnit(root, "Dynamic", players => new DynamicSoundFxUnit([.. players]), SharedPlayers);
        root.With(this);
    }

    public bool isSoundOn => _choice.IsSoundOn;

    [Inject]
    public void Construct(ISoundChoice choice) => _choice = choice;

    /// <summary>Runs once, before the first sound.</summary>
    public void Initialize()
    {
        SceneObject.SurvivesLoads = true;
        // Emptied first, so that units from an earlier call aren't kept beside the ones collected
        // now.
        soundEffects.Clear();
        SceneObject.GetAllInChildren(soundEffects);
        foreach (var unit in soundEffects)
            unit.Initialize(SounFxTypeToAudioClip(unit.soundFxType), gameSoundsContainer.VariantsOf(unit.soundFxType));
        if (dynamicSoundFxUnit.Alive())
            dynamicSoundFxUnit.Initialize();
    }

    public SoundClip? SounFxTypeToAudioClip(SoundFxType soundFxType) => gameSoundsContainer.ClipOf(soundFxType);

    /// <summary>Effects chosen by their type never loop, even if <paramref name="isLooping"/> is true.</summary>
    public void PlaySoundFx(SoundFxType soundFxType, float delay, bool isLooping)
    {
        if (UnitOf(soundFxType) is not { } unit)
            return;
        // A goal is reached by swallowing, and must be heard through it.
        if (soundFxType == SoundFxType.TimeBaseBonusMilestoneReached)
            UnitOf(SoundFxType.TileClick)?.StepBack();
        // Without a delay the sound starts within this call instead of after an await.
        if (delay != 0)
            unit.PlayWithDelay(delay);
        else
            unit.Play(pitch: 1); // and not that of a melody that was played before
    }

    public void PlaySoundFxWithPitch(SoundFxType soundFxType, float pitchValue, float volume = 1) => UnitOf(soundFxType)?.Play(pitchValue, volume);
    public void StopSoundFx(SoundFxType soundFxType) => UnitOf(soundFxType)?.Stop();

    public void PlaySoundFx(SoundClip? clip, float volume, bool isLooping)
    {
        if (isSoundOn && clip != null && dynamicSoundFxUnit.Alive())
            dynamicSoundFxUnit.Play(clip, volume, isLooping);
    }

    public void StopSoundFx(SoundClip? clip)
    {
        // The switch isn't asked here, so a looping clip can still be ended after sounds are
        // turned off.
        if (clip != null && dynamicSoundFxUnit.Alive())
            dynamicSoundFxUnit.Stop(clip);
    }

    protected override void OnWake() => Button.AnyClicked += SoundButton;
    /// <summary>
    /// The event is static and would otherwise keep this manager referenced and called after its
    /// end.
    /// </summary>
    protected override void OnDestroy() => Button.AnyClicked -= SoundButton;

    private void SoundButton(Button button) => PlaySoundFx(SoundFxType.ButtonDown, 0, isLooping: false);

    /// <summary>Null while the player has switched sounds off.</summary>
    private SoundFxUnit? UnitOf(SoundFxType type) => isSoundOn ? soundEffects.Find(unit => unit.soundFxType == type) : null;

    private static T AddUnit<T>(SceneObject root, string name, Func<List<AudioSource>, T> create, int players) where T : Component
    {
        var place = new SceneObject(name);
        root.Add(place);
        // The sources are made before create is called, and they sit on the same scene object as
        // the unit that receives them.
        return place.Add(create([.. Enumerable.Range(0, players).Select(_ => place.Add(new AudioSource()))]));
    }
}
