using Core;
using Nelvora.Engine.Devices;
using Nelvora.Engine.Storage;
using Newtonsoft.Json;

namespace Nelvora.Game.Reminders;

/// <param name="Due">In UTC.</param>
public sealed record PlannedReminder(int Id, string Title, string Text, DateTime Due, string Data);

/// <summary>
/// Stands in for the device's own service: reminders lie in a file, and are shown on the desktop while the game runs.
/// Reminders that became due while the game was closed are not shown later.
/// </summary>
public sealed class PlannedReminders : IHostPart, IDisposable
{
    private const string Key = "planned";

    /// <summary>Earlier versions saved the moment in local time.</summary>
    private static readonly JsonSerializerSettings InUtc = new() { DateTimeZoneHandling = DateTimeZoneHandling.Utc };

    private List<PlannedReminder>? _all;
    private Preferences? _file;
    private GameHost _host = null!;

    /// <summary>Sorted by the moment at which they come.</summary>
    public IReadOnlyList<PlannedReminder> All => _all ??= Read();

    public void Attach(GameHost host) => _host = host;
    public void Dispose() => _file?.Settled.GetAwaiter().GetResult();

    /// <summary>Plans a reminder; it replaces one with the same id.</summary>
    public void Plan(PlannedReminder reminder) =>
        Keep([.. All.Where(other => other.Id != reminder.Id).Append(reminder).OrderBy(static other => other.Due)]);

    public void Cancel(int id) => Keep([.. All.Where(reminder => reminder.Id != id)]);
    public void CancelAllNotifications() => Keep([]);

    /// <summary>Shows the reminders that are due, but not while the game is in the foreground: they are meant to call the player back.</summary>
    public void ShowDue()
    {
        var due = All.Where(static reminder => reminder.Due <= DeviceClock.UtcNow).ToList();
        foreach (var reminder in _host.HasFocus ? [] : due)
        {
            Log.Info($"reminder: {reminder.Title}: {reminder.Text}");
            _host.Part<DeviceServices>().Notify(reminder.Title, reminder.Text);
        }
        Keep([.. All.Except(due)]);
    }

    private List<PlannedReminder> Read()
    {
        var folder = _host.Part<GameFolders>().Persistent;
        _file = new Preferences(folder.Length > 0 ? Path.Combine(folder, "reminders.json") : null) { SettlesLater = true };
        try
        {
            return [
                .. (JsonConvert.DeserializeObject<List<PlannedReminder>>(_file.Get(Key), InUtc) ?? [])
                    .Where(static reminder => reminder.Due > DeviceClock.UtcNow)];
        }
        catch (JsonException)
        {
            return [];
        }
    }

    private void Keep(List<PlannedReminder> reminders)
    {
        if (reminders.SequenceEqual(All))
            return;
        _all = reminders;
        _file!.Set(Key, JsonConvert.SerializeObject(reminders));
        _file.Flush();
    }
}
