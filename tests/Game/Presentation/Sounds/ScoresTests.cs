using Nelvora.Engine.Audio;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Presentation.Sounds;

namespace Nelvora.Game.Tests.Presentation.Sounds;

public sealed class ScoresTests : IDisposable
{
    private readonly GameHost _host = new();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void TMP()
    {
        var w = System.Diagnostics.Stopwatch.StartNew();
        foreach (var n in SoundScores.Effects.Names) _ = SoundScores.Effects[n];
        Task.WhenAll(SoundScores.Effects.Names.Select(n => SoundScores.Effects[n].Made)).ConfigureAwait(false).GetAwaiter().GetResult();
        var text = $"effects {w.ElapsedMilliseconds}\n"; 
        foreach (var n in SoundScores.Music.Names) { w.Restart(); SoundScores.Music[n].Made.GetAwaiter().GetResult(); text += $"{n} {w.ElapsedMilliseconds} {SoundScores.Music[n].Seconds}\n"; }
        File.WriteAllText("/tmp/times.txt", text);
        foreach (var s in new[]{SoundScores.Effects, SoundScores.Music}) foreach (var n in s.Names)
        {
            var samples = (float[])typeof(SoundClip).GetProperty("Samples", System.Reflection.BindingFlags.NonPublic|System.Reflection.BindingFlags.Instance)!.GetValue(s[n])!;
            Directory.CreateDirectory("/tmp/snd"); File.WriteAllBytes($"/tmp/snd/{n}.f32", System.Runtime.InteropServices.MemoryMarshal.AsBytes(samples.AsSpan()).ToArray());
        }
    }
}
