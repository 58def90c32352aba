using System.Globalization;
using Newtonsoft.Json;

namespace Quorvel.Framework.Analytics;

/// <summary>
/// A few texts under keys, kept in a file beside a signature: who changes the file outside the game begins with an empty one.
/// </summary>
public sealed class DictionaryFile
{
    private static readonly LogWriter logger = QVLogger.GetLogWriter<DictionaryFile>();

    private readonly string _filePath;
    private readonly string _fileSignaturePath;
    private readonly string _fileSalt;
    private readonly Crypter cipher = AnalyticsFiles.CreateCipher();
    private readonly Lock threadPool = new();
    private Dictionary<string, string?> _dataDict = [];

    /// <param name="signatureFileName">By default the file's name with ".signature".</param>
    /// <param name="fileSalt">By default this installation's own.</param>
    public DictionaryFile(string fileName, string signatureFileName = "", string fileSalt = "")
    {
        _filePath = AnalyticsFiles.PathOf(fileName);
        _fileSignaturePath = signatureFileName == "" ? _filePath + ".signature" : AnalyticsFiles.PathOf(signatureFileName);
        _fileSalt = fileSalt == "" ? AnalyticsFiles.DefaultSalt : fileSalt;
        lock (threadPool)
            Load();
    }

    public bool HasKey(string key) => _dataDict.ContainsKey(key);

    public string? GetString(string key, string? whenAbsent) => Get(key, whenAbsent, static text => text);

    public long GetLong(string key, long whenAbsent) => Get(key, whenAbsent, static text => long.Parse(text, CultureInfo.InvariantCulture));

    public int GetInt(string key, int whenAbsent) => Get(key, whenAbsent, static text => int.Parse(text, CultureInfo.InvariantCulture));

    public float GetFloat(string key, float whenAbsent) => Get(key, whenAbsent, static text => float.Parse(text, CultureInfo.InvariantCulture));

    public bool GetBool(string key, bool whenAbsent) => Get(key, whenAbsent, bool.Parse);

    public void SetString(string key, string? value, bool flush) => PutData(key, value, flush);

    public void SetLong(string key, long value, bool flush) => PutData(key, value.ToString(CultureInfo.InvariantCulture), flush);

    public void SetInt(string key, int value, bool flush) => SetLong(key, value, flush);

    public void SetFloat(string key, float value, bool flush) => PutData(key, value.ToString(CultureInfo.InvariantCulture), flush);

    public void SetBool(string key, bool value, bool flush) => PutData(key, $"{value}", flush);

    /// <param name="flush">Writes everything to the disk.</param>
    public void PutData(string key, string? val, bool flush)
    {
        lock (threadPool)
            _dataDict[key] = val;
        if (flush)
            Write();
    }

    /// <summary>Gone from the file with the next <see cref="Write"/>.</summary>
    public void Remove(string key)
    {
        lock (threadPool)
            _dataDict.Remove(key);
    }

    /// <summary>A crash leaves the old state or the new one.</summary>
    public void Write()
    {
        lock (threadPool)
        {
            try
            {
                var data = QVJson.Serialize(_dataDict);
                WriteLine(_filePath + AnalyticsFiles.Unfinished, data);
                WriteLine(_fileSignaturePath + AnalyticsFiles.Unfinished, Sign(data));
                File.Move(_filePath + AnalyticsFiles.Unfinished, _filePath, overwrite: true);
                File.Move(_fileSignaturePath + AnalyticsFiles.Unfinished, _fileSignaturePath, overwrite: true);
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                logger.Critical($"[Analytics] Error writing to file \"{_filePath}\"");
                logger.Critical($"[Analytics] {exception}");
            }
        }
    }

    private T Get<T>(string key, T whenAbsent, Func<string, T> read) => _dataDict.TryGetValue(key, out var text) ? read(text!) : whenAbsent;

    private void Load()
    {
        // The others are what an interrupted writing leaves behind.
        var unfinishedSignature = _fileSignaturePath + AnalyticsFiles.Unfinished;
        if (TryLoad(_filePath, _fileSignaturePath) || TryLoad(_filePath, unfinishedSignature)
            || TryLoad(_filePath + AnalyticsFiles.Unfinished, unfinishedSignature))
            logger.Info($"[Analytics] Successfully restored analytics file \"{_filePath}\" .");
        else
            logger.Info($"[Analytics] Loading file {_filePath} failed.");
    }

    private bool TryLoad(string path, string signaturePath)
    {
        if (!File.Exists(path) || !File.Exists(signaturePath))
            return false;
        try
        {
            using var reader = new EncryptedLocalReader(path, cipher);
            using var signature = new EncryptedLocalReader(signaturePath, cipher);
            if (reader.ReadLine() is not { } data || reader.ReadLine() != null || signature.ReadLine() != Sign(data))
                return false;
            _dataDict = QVJson.Deserialize<Dictionary<string, string?>>(data) ?? [];
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or FormatException
            or System.Security.Cryptography.CryptographicException or JsonException)
        {
            logger.Critical($"[Analytics] Error reading analytics \"{path}\" file. First launch? [Exception: {exception}]");
            return false;
        }
    }

    private void WriteLine(string path, string line)
    {
        using var writer = new EncryptedLocalWriter(path, cipher);
        writer.WriteLine(line);
    }

    private string Sign(string data) => MD5Tool.CalculateMD5Hash(_fileSalt + data + _fileSalt);
}
