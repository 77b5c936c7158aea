/*
 * Keeps one mark in step with the notification service, either for a single button or, with
 * SettingsButton.All, for all of them together. OnWake subscribes and then pulls the current state
 * through the same handler that later changes use. From there SetData or SetAnyData decides
 * between hiding, a plain mark and a number, and the scenarios and markText carry it out.
 */
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;

namespace Quillfen.Nelvora.Common.SettingsNotification;

/// <summary>A dot on a button, with a number if there is one.</summary>
public sealed class SettingsNotificationMarkView(LocalizedText markText) : Component
{
    public SettingsButton SettingsButton { get; set; }
    public ScenarioBase? displayGeneralMark, displayNumberMark, hideMark;

    private ISettingsNotification _settingsNotification = null!;

    /// <summary>The mark itself comes and goes.</summary>
    public SettingsNotificationMarkView(LocalizedText mark, SettingsButton button) : this(mark)
    {
        // Both display fields hold the same scenario, since here a plain mark and a number differ
        // only in their text.
        SettingsButton = button;
        displayGeneralMark = displayNumberMark = [Show(mark)];
        hideMark = [Hide(mark)];
    }

    [Inject]
    public void Construct(ISettingsNotification marks) => _settingsNotification = marks;

    protected override void OnWake()
    {
        _settingsNotification.OnNotificationMarkChanged += OnMarkChanged;
        // A mark that was set before this view woke raises no further event, so its state is
        // fetched once.
        _settingsNotification.GetNotificationByType(SettingsButton, out var data);
        OnMarkChanged(SettingsButton, data);
    }

    protected override void OnDestroy() => _settingsNotification.OnNotificationMarkChanged -= OnMarkChanged;

    private void OnMarkChanged(SettingsButton button, NotificationMarkData? data)
    {
        // The collective mark ignores which button changed and recounts everything, because one
        // button losing its mark may leave others marked.
        if (SettingsButton == SettingsButton.All)
            SetAnyData(_settingsNotification);
        else if (SettingsButton == button)
            SetData(data);
    }

    private void SetData(NotificationMarkData? data)
    {
        if (data == null)
            hideMark.ExecuteSafe();
        else if (data.Type == NotificationMarkType.Number)
            ShowNumber(data.Value);
        else if (data.Type == NotificationMarkType.General)
            ShowPlain();
    }

    private void SetAnyData(ISettingsNotification marks)
    {
        if (!marks.IsAnyNotification())
        {
            hideMark.ExecuteSafe();
            return;
        }
        // Only Number marks add up: values 2 and 3 beside a General mark show 5. With General
        // marks alone the sum is 0 and the plain mark appears.
        var sum = marks.GetAllNotification().Where(mark => mark.Type == NotificationMarkType.Number).Sum(mark => mark.Value);
        if (sum != 0)
            ShowNumber(sum);
        else
            ShowPlain();
    }

    private void ShowPlain()
    {
        displayGeneralMark.ExecuteSafe();
        markText.SetNonLocalizedText("!");
    }

    private void ShowNumber(int number)
    {
        displayNumberMark.ExecuteSafe();
        markText.SetNonLocalizedText($"{number}");
    }
}
