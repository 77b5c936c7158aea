using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Scenarios;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.MergeChainGame.Runtime;

/// <summary>A boost has opened. The first one is also explained.</summary>
internal sealed class MergeChainPowerBoostTooltipView : Component
{
    private readonly float _seconds;

    public MergeChainPowerBoostTooltipView(int boost, bool isFirst)
    {
        var words = Ribbon("", 760);
        words.SetLocalization("MERGE_BOOST", "New boost: x{0}!", boost);
        SceneObject[] lesson = isFirst ? [Panel(900, 384, Label("Tap \"Boost\": then each seed costs more energy, but is a better plant!", Ink.At(54), 800, lines: 3).Bottom(40)).Bottom(-294)] : [];
        Group(760, 400, [Glow(760).At(0, 60), .. lesson, Icon("rocket", 300).Top(-40), words.Whole.Bottom(0)]).At(0, 160).With(this);
        _seconds = isFirst ? 5 : 1.8f;
    }

    /// <summary>Until it has gone.</summary>
    public async Task Show()
    {
        _ = PartMotion.Of(SceneObject).Scale(1, 0.4f).From(new Vector2(0.3f)).Ease(Ease.OutBack);
        await Wait.Seconds(_seconds, Token);
        await PartMotion.Of(SceneObject).Alpha(0, 0.3f);
        SceneObject.Destroy();
    }
}
