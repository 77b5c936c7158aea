/*
 * Shows the player's id as a text that can be tapped. Activate has to come first: it sets the id,
 * the visibility and the names that the reports use. A tap then plays a short pulse, copies the id
 * to the clipboard, and sends one event to the analytics and one to the metrics.
 */
using Nelvora.Core.StartUp;
using Nelvora.Engine;
using Nelvora.Engine.Devices;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;
using Nelvora.Game.Analytics;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Login;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Settings;

/// <summary>Shows the player's id, which the support may ask for. A tap copies it. Without an id, there is nothing to tap.</summary>
public sealed class PlayerIdDisplayer : Component
{
    private const int MaxLoadingPanelEventCount = 10;
    private const float Seconds = 0.12f, MaxScale = 1.08f;

    private readonly LocalizedText playerIdText;
    private string _playerId = "PlayerId", _sourcePanel = "", _analyticSource = "";
    private Tween<float>? _clickedTween;
    /// <summary>
    /// Counts the reported taps from all panels; Activate doesn't reset it.
    /// </summary>
    private int _analyticEventCount;

    public PlayerIdDisplayer(TextStyle style, float width)
    {
        playerIdText = Label("", style, width);
        Pressable(Group(width, 112, playerIdText.At(0, 0)), "player id", OnTextButtonDown).SceneObject.With(this);
    }

    /// <param name="metricSource">"settings_panel" or "loading_panel".</param>
    /// <param name="analyticSource">The place's name in reports.</param>
    /// <param name="includeTitle">Says what the number is.</param>
    public void Activate(string metricSource, string analyticSource, bool includeTitle)
    {
        _sourcePanel = metricSource;
        _analyticSource = analyticSource;
        // A missing service or id gives an empty string, which hides the whole object.
        _playerId = ServiceLocator.Get<IUserInfo>()?.UserId ?? "";
        SceneObject.Active = _playerId.Length > 0;
        playerIdText.SetNonLocalizedText(
            includeTitle ? LocalizationUtil.GetTranslation("PLAYER_ID_VALUE").Replace("{[VALUE]}", _playerId) : _playerId);
    }

    public void OnTextButtonDown()
    {
        // Stops the pulse of an earlier tap, or both would write the scale and the tint.
        _clickedTween?.Kill();
        var (place, text) = ((RectTransform)playerIdText.SceneObject.Transform, playerIdText.SceneObject.Get<Text>()!);
        _clickedTween = Move.Value(0, 2, 2 * Seconds, time =>
        {
            // Rises from 0 to 1 and falls back while time runs from 0 to 2. At time 0.5 the share
            // is 0.5, so the scale is 1.04 and the fade 0.75. The whole pulse takes 0.24 seconds.
            var share = 1 - MathF.Abs(1 - time);
            place.MotionScale = new Vector2(float.Lerp(1, MaxScale, share));
            text.Tint = Color.White.Fade(1 - share / 2);
        }).Unscaled().For(SceneObject);
        GameHost.Current.Part<DeviceServices>().Clipboard = _playerId;
        // On the loading panel the reports stop once ten were counted, but the id is already
        // copied by then.
        if (_sourcePanel == "loading_panel" && _analyticEventCount >= MaxLoadingPanelEventCount)
            return;
        _analyticEventCount++;
        ServiceLocator.Get<IAppCycleAnalyticsService>()?.SendInsideSettingsButtonClickedStat(
            _analyticSource, "Copy ID", _sourcePanel switch { "settings_panel" => "settings", "loading_panel" => "loading", _ => "" });
        ServiceLocator.Get<IMetricsReporter>()?.Send("client_player_id_copied", new MetricDimension("source", _sourcePanel));
    }
}
