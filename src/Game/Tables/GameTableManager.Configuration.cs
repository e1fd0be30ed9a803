using Brambello.Engine.Hosting;
using Brambello.Game.Core;

namespace Brambello.Game.Tables;

public sealed partial class GameTableManager
{
    private const int MaxPlatformTimeOut = 10;

    /// <summary>Null until the game's own tables are loaded.</summary>
    public AccountConfiguration? AccountConf { get; private set; }

    /// <summary>Null until the archive tables are loaded, which replace it each time.</summary>
    public SystemConfiguration? SystemConf { get; private set; }

    /// <inheritdoc cref="SystemConf"/>
    public ContentsConfiguration? ContentsConf { get; private set; }

    public void LoadConfigurationTableFromResource() =>
        AccountConf = ConverterRowColumnFromReosurce<AccountConfiguration>("config_account.csv");

    public void LoadConfigurationTableFromBundle()
    {
        SystemConf = ConverterRowColumnFromBundle<SystemConfiguration>("config_BE.csv");
        ContentsConf = ConverterRowColumnFromBundle<ContentsConfiguration>("config_FE.csv");
    }

    /// <summary>Seconds that a request may take; the server's own setting comes first.</summary>
    public int WebRequestTimeOut =>
        Run.Get<GameConfiguration>() is { mWebRequestTimeOut: not 0 } server ? server.mWebRequestTimeOut
        : ContentsConf is { webRequestTimeOut: > 0 } conf ? conf.webRequestTimeOut
        : 5;

    public int ReWebRequestTimeOut => ContentsConf is { reWebRequestTimeOut: > 0 } conf ? conf.reWebRequestTimeOut : 8;

    public int PlatformWebRequestTimeOut =>
        ContentsConf is { platformTimeOut: > 0 } conf ? Math.Min(conf.platformTimeOut, MaxPlatformTimeOut) : 8;

    public T? ConverterRowColumnFromBundle<T>(string tableName) where T : class, new() =>
        AddTable<ConfigurationData>(tableName) ? ConverterRowColumn<T>(tableName) : null;

    public T? ConverterRowColumnFromReosurce<T>(string tableName) where T : class, new() =>
        AddTableFromResources<ConfigurationData>(tableName) ? ConverterRowColumn<T>(tableName) : null;

    /// <summary>Turns the rows of keywords and values into one object, and takes them out of the registry for the next file.</summary>
    private T ConverterRowColumn<T>(string tableName) where T : new()
    {
        var conf = TableText.Configuration<T>(tableName, Rows<ConfigurationData>().Cast<ConfigurationData>());
        mTableMap.Remove(typeof(ConfigurationData));
        return conf;
    }
}
