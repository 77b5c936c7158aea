using Nelvora.Engine.Motion;

namespace Modules.UI.Curtain.Scripts;

/// <summary>A cut: there at once, and gone at once.</summary>
public sealed class CurtainWithSimplestWay(CanvasGroup canvasGroup) : CurtainModuleBase
{
    public float delay = 0.1f;

    public override Movement CloseCurtain()
    {
        canvasGroup.Alpha = 1;
        return After(delay, static () => { });
    }

    public override Movement OpenCurtain() => After(delay, () => canvasGroup.Alpha = 0);
}
