using Data.DataBaseNS;
using Levels;
using Modules.LiveEvent.Scripts;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Core.Signals;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Game.ContentPacks;
using Nelvora.Game.Credentials.Players;
using Nelvora.Game.Lobby.Pages;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;

namespace Nelvora.Game.Lobby.Feast;

/// <summary>
/// Celebrates an area whose last level is won: its inhabitants feast in the evening and bring the prize. Then the next island lands.
/// </summary>
public sealed partial class AreaFeastPopup : PopupViewBase, IPopupDataInitializable<AreaNews>, IPressTarget
{
    private AreaNews? _news;
    private GenericRewardsData? _unopened;
    private IGenericRewardsDataFlowHandler? _lobby;

    [Inject]
    public void Receive(IGenericRewardsDataFlowHandler? lobby = null, IPlayerCredentialsService? credentials = null)
    {
        _lobby = lobby;
        // The player's own animal stands on the island.
        if (credentials?.IsEntered() != true)
            return;
        _bearers.SceneObject.GiveWay(credentials.GetPlayerIconId());
        _travellers.SceneObject.GiveWay(credentials.GetPlayerIconId());
    }

    public void Initialize(AreaNews news)
    {
        _news = news;
        if (news.Done is { } done)
        {
            var look = IslandLook.Of(done.Scenery);
            _place.Add(Pieces.AreaSky(look.AtDusk));
            // Behind the island, and on the ground below the lanterns.
            foreach (var (x, y, size, color) in ((float, float, float, string)[])[
                (0, 120, 1700, "A0561C"), (-400, -680, 900, "B08400"), (400, -680, 900, "B08400")])
            {
                var glow = Pieces.Glow(size).At(x, y);
                glow.Tint = Color.Hex(color);
                _light.Add(glow.SceneObject);
            }
            _place.Add(_light.Off());
            _island.Add(AreaScenery.AtDusk(AreaScenery.Of(look)));
            _name.SetLocalization(done.Id, done.Id);
            if (done.NextBlockUnlockLevel == 0)
                _done.SetLocalization("All levels complete!", "All levels complete!");
            _bearers.SetRewards(done.Rewards);
        }
        if (news.Next is { } next)
        {
            _nextSky.Add(Pieces.AreaSky(news.NextLook));
            _nextIsland.Add(AreaScenery.Of(news.NextLook));
            _clouds.Tint(news.NextLook);
            _nextName.SetLocalization(next.name, next.name);
        }
        _showScenario = news.Done != null ? _feastScenario : _landingScenario;
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        if (_showScenario is { IsInExecution: true })
            Haste.Begin();
    }

    public void OnPointerUp(PointerEvent pointer) { }

    public override void Close()
    {
        Haste.End();
        base.Close();
        if (_unopened is { } presents)
            _lobby?.PlayRewardsClaim(presents.Rewards, payload: null, claimChestSilently: false).Forget();
        _unopened = null;
    }

    /// <summary>Prizes that leap into the hole are paid at once. Only those that have to be opened appear again in the lobby.</summary>
    private void Claim()
    {
        var hasPresents = _news?.Done?.Rewards?.Rewards.Exists(static reward => reward is GenericRewardChestData or GenericRewardPackData) == true;
        // The purse counts the coins when they have arrived.
        _purse.Enabled = false;
        var coins = PlayerData.Coin;
        if (PackPrizes.Take(_news?.Done, hasPresents ? _lobby : null) is not { } rewards)
            return;
        if (!hasPresents && PlayerData.Coin > coins)
            _purse.Show();
        _unopened = hasPresents ? rewards : null;
        Play(_thanksScenario);
    }

    private void GoOn()
    {
        if (_news?.Next == null)
            Close();
        else
            Play(_landingScenario);
    }

    /// <summary>Closing the popup ends the scene. If the player has skipped through the last scene, this one still runs at normal speed.</summary>
    private void Play(ScenarioBase scenario)
    {
        Haste.End();
        _showScenario = scenario;
        scenario.ExecuteSafe();
    }

    /// <summary>Announces that the player enters the new area. At that moment, the popup covers the whole screen.</summary>
    private static void EnterArea() => SignalBus.Get<AreaEnteredSignal>().Invoke();

    private static void ClearLobby() => SignalBus.Get<AreaFeastSignal>().Invoke();

    private static void FillLobby() => SignalBus.Get<AreaSeenSignal>().Invoke();
}
