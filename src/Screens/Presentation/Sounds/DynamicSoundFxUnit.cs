/*
 * Plays any clip on a fixed set of audio sources and decides which running sound gives way when
 * they are busy. Play takes the sources in turn as candidates; PlayerFor then keeps the candidate,
 * finds a free source, refuses the clip or names the source to interrupt. That choice rests on the
 * play counts in _recentlyPlayedCache, which Play has to create before PlayerFor reads them, as
 * TimesPlayed doesn't check for null.
 */
using Logger.Services;
using Nelvora.Engine.Audio;

namespace Nelvora.Game.Presentation.Sounds;

/// <summary>Players that all other clips share. When none is free, the sound that has been heard most makes room.</summary>
public sealed class DynamicSoundFxUnit(params List<AudioSource?> sources) : Component
{
    public readonly List<AudioSource?> soundSources = sources;

    /// <summary>How many clips are counted before the least played one is forgotten.</summary>
    public int _amountOfSoundsToCache = 10;

    private int _count;
    private Dictionary<string, int>? _recentlyPlayedCache;

    public void Initialize()
    {
        foreach (var source in soundSources)
            source?.Prepare(clip: null, loops: false);
    }

    public void Play(SoundClip clip, float volume, bool isLooping)
    {
        if (soundSources.Count == 0)
            return;
        // The counter moves on even if the clip is then refused, so the next call begins with the
        // next source.
        var candidate = soundSources[_count++ % soundSources.Count];
        if (!candidate.Alive())
        {
            CoreLogger.LogError("the dynamic sound unit met a missing audio player while trying to play a dynamic sound effect", "sounds");
            return;
        }
        ForgetRarest(_recentlyPlayedCache ??= []);
        if (PlayerFor(clip, candidate) is not { } player)
            return;
        _recentlyPlayedCache[clip.Name] = TimesPlayed(clip) + 1;
        player.Clip = clip;
        player.Volume = volume;
        player.Loops = isLooping;
        player.Play();
    }

    public void Stop(SoundClip clip)
    {
        foreach (var source in soundSources)
        {
            if (source.Alive() && source.Clip == clip)
                source.Stop();
        }
    }

    public void Stop()
    {
        foreach (var source in soundSources)
            source?.Stop();
    }

    /// <summary>Null if another source already plays the clip.</summary>
    private AudioSource? PlayerFor(SoundClip clip, AudioSource candidate)
    {
        // A free candidate is taken without looking whether another source plays the same clip.
        if (!candidate.IsPlaying)
            return candidate;
        var choice = candidate;
        foreach (var source in soundSources)
        {
            // A missing source ends the search, and the choice made so far stands.
            if (!source.Alive())
                break;
            if (source == candidate)
                continue;
            if (!source.IsPlaying)
                return source;
            if (source.Clip?.Name == clip.Name)
                return null;
            // On a tie the later source gives way: if the candidate's clip has 2 plays and two
            // others have 5 each, the second of those is interrupted.
            if (TimesPlayed(source.Clip) >= TimesPlayed(choice.Clip))
                choice = source;
        }
        return choice;
    }

    private int TimesPlayed(SoundClip? clip) => clip != null ? _recentlyPlayedCache!.GetValueOrDefault(clip.Name) : 0;

    private void ForgetRarest(Dictionary<string, int> cache)
    {
        // The new clip is counted only after this, so with a limit of 10 the cache can grow to 11
        // entries, and the next call drops one first.
        if (cache.Count <= _amountOfSoundsToCache)
            return;
        // Of several that are equally rare the last one goes.
        var rarest = cache.Aggregate((least, next) => least.Value < next.Value ? least : next);
        cache.Remove(rarest.Key);
    }
}
