using System.Collections.Concurrent;
using Brambello.Engine.Assets;
using Brambello.Game.Core;
using Brambello.Game.State;
using Brambello.Game.Tables;

namespace Brambello.LocalServer;

/// <summary>What the server knows of the game, read from a folder of packed content when it is first needed. Any thread may ask.</summary>
public sealed class ServerContent
{
    private const string BuiltIn = "resources", Tables = ResourceUtils.BUILT_ASSETS_DIR + "/tables", Own = "server";

    private readonly string folder;
    private readonly ConcurrentDictionary<string, object> tables = [];

    /// <param name="version">The version of the game that it serves.</param>
    /// <exception cref="IOException">The folder holds no packed content.</exception>
    public ServerContent(string folder, string version)
    {
        if (!File.Exists($"{folder}/{BuiltIn}"))
        {
            throw new IOException($"{folder} holds no packed content. A build packs it into artifacts/content.");
        }

        this.folder = folder;
        Version = version;
        PatchFolder = folder;
        Settings = TableText.Configuration<ServerConfiguration>("config.csv", Text(Own, "config.csv"));
    }

    public string Version { get; }

    /// <summary>Where the archives and clips lie that games patch from.</summary>
    public string PatchFolder { get; init; }

    public ServerConfiguration Settings { get; }

    public AccountConfiguration AccountConf =>
        field ??= TableText.Configuration<AccountConfiguration>("config_account.csv", Text(BuiltIn, "tables/config_account"));

    public ContentsConfiguration ContentsConf => field ??= TableText.Configuration<ContentsConfiguration>("config_FE.csv", GameTable("config_FE.csv"));

    /// <summary>The seasons as the game that it serves counts them.</summary>
    public Seasons Seasons => Seasons.Of(Build.mConnectDomainType, ContentsConf);

    private GameConfiguration Build => field ??= GameConfiguration.Parse(Text(BuiltIn, GameConfiguration.Asset, AssetKind.Settings)) ?? new();

    /// <summary>One of the game's tables by key, such as "item.csv".</summary>
    public IReadOnlyDictionary<int, T> Table<T>(string name) => (Dictionary<int, T>)tables.GetOrAdd(name, _ => TableText.Rows<T>(name, GameTable(name)));

    /// <summary>A table of "content/server", which no game is sent.</summary>
    public IReadOnlyDictionary<int, T> ServerTable<T>(string name) =>
        (Dictionary<int, T>)tables.GetOrAdd($"{Own}/{name}", _ => TableText.Rows<T>(name, Text(Own, name)));

    /// <summary>A file of "content/server" by its path there; null when there is none.</summary>
    public byte[]? ServerFile(string path)
    {
        using var archive = Archive.Open($"{folder}/{Own}");
        return archive.Find(path) is { } entry ? archive.Read(entry) : null;
    }

    private string GameTable(string name) => Text(Tables, "assets/datas/tables/" + name);

    private string Text(string archiveName, string path, AssetKind kind = AssetKind.Text)
    {
        using var archive = Archive.Open($"{folder}/{archiveName}");
        return archive.LoadText(path, kind) ?? throw new FileNotFoundException($"{folder}/{archiveName} lacks {path}.");
    }
}
