using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Sounds;

namespace Modules.UI.Curtain.Scripts;

/// <summary>One way to cover the whole screen and to uncover it again. Both methods return a motion, which ends when they are done.</summary>
public abstract class CurtainModuleBase : Component
{
    private ISoundManager _sounds = null!;

    [Inject]
    public void Construct(ISoundManager sounds) => _sounds = sounds;

    /// <summary>Covers the screen.</summary>
    public virtual Movement CloseCurtain() => After(0, static () => { });

    /// <summary>Uncovers it.</summary>
    public virtual Movement OpenCurtain() => After(0, static () => { });

    /// <summary>Sets pictures that hint at the next page. Not every curtain shows them.</summary>
    public virtual void Announce(IEnumerable<Sprite> things) { }

    /// <summary>Calls something after a while. The device's time counts, since the game may stand still behind the curtain.</summary>
    protected static Movement After(float seconds, Action call) => Move.Sequence().AppendInterval(seconds).AppendCall(call).Unscaled();

    protected void Sound(SoundFxType sound) => _sounds.PlaySoundFx(sound);
}

/// <summary>A curtain that can't be seen.</summary>
public sealed class WithOutAnimationCurtainModule : CurtainModuleBase;
