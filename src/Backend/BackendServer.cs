using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Server.Kestrel.Transport.Sockets;
using Microsoft.Data.Sqlite;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;
using Microsoft.Extensions.Logging;
using Nelvora.Backend.Accounts;
using Nelvora.Backend.Configuration;
using Nelvora.Backend.Content;
using Nelvora.Backend.Events;
using Nelvora.Backend.Friends;
using Nelvora.Backend.Http;
using Nelvora.Backend.Leaderboards;
using Nelvora.Backend.MissionTracks;
using Nelvora.Backend.Rewards;
using Nelvora.Backend.Sockets;
using Nelvora.Backend.Storage;
using Nelvora.Backend.Topics;
using Nelvora.Backend.Tournaments;
using Nelvora.Backend.Watching;

namespace Nelvora.Backend;

/// <summary>A small backend for players on this machine: it keeps who they are and what they have reached.</summary>
public sealed class BackendServer : IAsyncDisposable
{
    private const int LargestBody = 4 << 20;

    private readonly WebApplication _web;

    private BackendServer(WebApplication web) => _web = web;

    public Uri Address => new(_web.Urls.First());

    public static Task<BackendServer> Start(BackendOptions options) => Start(options, _ => { });

    internal static async Task<BackendServer> Start(BackendOptions options, Action<IServiceCollection> addMore)
    {
        options = options with { DataFolder = Path.GetFullPath(options.DataFolder) };
        Directory.CreateDirectory(options.DataFolder);
        var web = Build(options, addMore);
        try
        {
            web.Services.GetRequiredService<Database>().Open();
            await web.StartAsync();
        }
        catch (SqliteException error)
        {
            await web.DisposeAsync();
            throw new IOException($"the backend's data in {options.DataFolder} can't be used: {error.Message}", error);
        }
        catch
        {
            await web.DisposeAsync();
            throw;
        }
        return new BackendServer(web);
    }

    /// <summary>Like a connection that breaks. Devices connect again by themselves.</summary>
    public void CutLines() => Get<SocketLines>().Cut();

    internal T Get<T>() where T : notnull => _web.Services.GetRequiredService<T>();

    public async ValueTask DisposeAsync()
    {
        // Open lines would keep the server from ending.
        CutLines();
        await _web.StopAsync();
        await _web.DisposeAsync();
    }

    private static WebApplication Build(BackendOptions options, Action<IServiceCollection> addMore)
    {
        // The server's settings don't change while it runs, and watching their files would slow its start.
        var builder = WebApplication.CreateSlimBuilder(
            new WebApplicationOptions { ContentRootPath = options.DataFolder, Args = ["--hostBuilder:reloadConfigOnChange=false"] });
        // Errors in requests are reported by the middleware around them. The web server itself would also log each broken connection.
        builder.Logging.SetMinimumLevel(LogLevel.Error).AddFilter("Microsoft.AspNetCore.Server", LogLevel.None)
            .AddConsole(static console => console.LogToStandardErrorThreshold = LogLevel.Error);
        // A missing service is reported at the start, instead of when a topic first needs it.
        builder.Host.UseDefaultServiceProvider(static services => services.ValidateOnBuild = true);
        // Otherwise any website could point its own host name at this server, and read and change everything that the status page can.
        builder.Configuration["AllowedHosts"] ??= "localhost;127.0.0.1;[::1]";
        builder.WebHost.ConfigureKestrel(kestrel =>
        {
            kestrel.Limits.MaxRequestBodySize = LargestBody;
            kestrel.Listen(System.Net.IPAddress.Loopback, options.Port);
        });
        if (options.Line is { } line)
            builder.Services.Configure<SocketTransportOptions>(transport => transport.CreateBoundListenSocket = _ => line);
        builder.Services
            .AddSingleton(options)
            .AddSingleton(options.Clock)
            // The program around it decides when it ends.
            .AddSingleton<IHostLifetime, NoLifetime>()
            .AddSingleton<Database>()
            .AddSingleton<Tokens>()
            .AddSingleton<AccountBook>()
            .AddSingleton<AgeDesk>()
            .AddSingleton<StateShelf>()
            .AddSingleton<LevelOrder>()
            .AddSingleton<ContentShelf>()
            .AddSingleton<AdditionalAnswers>()
            .AddSingleton<EventCalendar>()
            .AddSingleton<WeeklyEvents>()
            .AddSingleton<MissionTrackMessages>()
            .AddSingleton<DailyPuzzles>()
            .AddSingleton<TournamentDesk>()
            .AddHostedService<TournamentWatch>()
            .AddSingleton<TrackBook>()
            .AddSingleton<RewardDesk>()
            .AddSingleton<GiftList>()
            .AddSingleton<FriendBook>()
            .AddSingleton<GiftDesk>()
            .AddSingleton<PartnerDesk>()
            .AddSingleton<InviteDesk>()
            .AddSingleton<MissionTrips>()
            .AddSingleton<EventDesk>()
            .AddSingleton<LeaderboardDesk>()
            .AddSingleton<ConfigDesk>()
            .AddSingleton<Journal>()
            .AddSingleton<EventBook>()
            .AddSingleton<ErrorBook>()
            .AddSingleton<MetricBook>()
            .AddSingleton<News>()
            .AddSingleton<SocketLines>()
            .AddSingleton<SessionBook>()
            .AddSingleton<PostOffice>();
        foreach (var topic in typeof(Topic).Assembly.GetTypes().Where(type => type is { IsAbstract: false } && type.IsSubclassOf(typeof(Topic))))
            builder.Services.AddSingleton(typeof(Topic), topic);
        addMore(builder.Services);
        var web = builder.Build();
        Routes.Map(web);
        return web;
    }

    private sealed class NoLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;

        public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
    }
}
