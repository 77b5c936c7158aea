using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Rewards.Flights;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;

namespace Nelvora.Game.Tests.MiniGames;

public sealed class StageListTests
{
    /// <summary>The backend may have removed a stage while the player looks at the list.</summary>
    [Fact]
    public void AClaimOfAStageThatIsGoneIsStillSeenAndReported()
    {
        using var host = new GameHost();
        var (list, signals, told) = (new MiniGameStageViewController(new CoinPurse()), new Listeners(), new List<string?>());
        host.World.Add(list.SceneObject);
        list.Initialize(new("dig", 0, 0, [], null, new BindableProperty<TimeSpan>(), 0, false, true, "test"), "dig_popup");
        signals.Listen<MiniGamePopupClickedSignal>(
            (MiniGamePopupClickedPayload click) => told.Add($"{click.PageName} {click.ButtonType} {click.StageIndex}"), "dig");
        signals.Listen<MiniGameStageClaimAnimationFinished>((List<Quillfen.Nelvora.Rewards.Runtime.IGenericRewardData> _) => told.Add("seen"), "dig");
        SignalBus.Get<MiniGameStageClaimClickedSignal>().Invoke("dig", new(null, 7, default));
        host.RunFrame(0.1f);
        signals.End();
        Assert.Equal(["dig_popup claim 7", "seen"], told.Order());
    }
}
