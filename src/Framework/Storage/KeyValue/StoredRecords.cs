using Newtonsoft.Json;

namespace Quorvel.Framework;

/// <summary>Records that the key-value store keeps as texts. There is no other way to read one.</summary>
public static class StoredRecords
{
    extension(IPersistencyService store)
    {
        /// <summary>
        /// The record under the key, or null. One that cannot be read is kept under another name, told in the log, and counts
        /// as missing.
        /// </summary>
        public T? GetRecord<T>(string key) where T : class
        {
            if (store.GetString(key, null) is not { Length: > 0 } text)
                return null;
            try
            {
                return QVJson.Deserialize<T>(text);
            }
            catch (JsonException exception)
            {
                ErrorReporting.RecordException("Setting cannot be read",
                    $"\"{key}\" of the preferences is kept as \"{key}_unreadable\" and begins anew: {exception.Message}");
                store.SetString(key + "_unreadable", text);
                store.Remove(key);
                return null;
            }
        }

        /// <summary>On the disk when the call returns.</summary>
        public void SetRecord(string key, object? record) => store.SetString(key, QVJson.Serialize(record), flush: true);
    }
}
