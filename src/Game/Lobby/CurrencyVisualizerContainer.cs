using System.Numerics;
using Data.DataBaseNS;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Screens;

namespace Nelvora.Game.Lobby;

/// <summary>The strip with coins and lives at the top: one for the whole game, shown by whichever screen is in front.</summary>
public partial class CurrencyVisualizerContainer : Component, IEachFrame
{
    private CurrencyPanelVisibility _visibility = CurrencyPanelVisibility.HiddenVisibility();
    private CanvasGroup? _interaction;
    private int _lastCoinAmount = -1;
    private long _lastSecond = -1;

    public bool isEnabled { get; private set; }

    /// <summary>In the world: coins fly there.</summary>
    public Vector3 CoinPosition
    {
        get
        {
            Span<Vector3> corners = stackalloc Vector3[4];
            ((RectTransform)_coins.Whole.Transform).GetWorldCorners(corners);
            return (corners[0] + corners[1]) / 2;
        }
    }

    public CurrencyPanelVisibility CurrencyPanelVisibility
    {
        get => new(_visibility);
        set
        {
            _visibility = value;
            var shows = value.ShowCoin || value.ShowLife || value.ShowLotus || value.ShowSettings || value.ShowTopBadges;
            isEnabled &= shows;
            SceneObject.Active = shows;
            SetSortingOrder(value.SortingOrder);
            ShowParts(value);
        }
    }

    public virtual void Initialize() => _interaction = SceneObject.GetOrAdd<CanvasGroup>();

    /// <summary>Coins that still fly towards the panel aren't counted yet.</summary>
    public void EachFrame()
    {
        var coins = PlayerData.Coin - PlayerData.Instance.model.coinQueue;
        if (coins != _lastCoinAmount)
            _coins.SetNonLocalizedText($"{_lastCoinAmount = coins:N0}");
        var second = (long)GameHost.Current.Clock.UnscaledNow;
        if (second == _lastSecond)
            return;
        _lastSecond = second;
        LifeSystemData.ClaimPassedTime();
        ShowLives();
    }

    public void ActivateCurrencyContainer() => isEnabled = true;
    public virtual void ActivateLayout() { }

    public void MakeInteractable() => SetInteractable(true);
    public void MakeNotInteractable() => SetInteractable(false);

    public void SetSortingOrder(int order)
    {
        var canvas = SceneObject.GetOrAdd<Canvas>();
        (canvas.Enabled, canvas.OverrideSorting, canvas.Layer, canvas.Order) = (true, true, SortingLayers.ScreenSpaceUI, order);
    }

    private void SetInteractable(bool value)
    {
        if (_interaction != null)
            _interaction.Interactable = value;
    }
}
