namespace Quorvel.Framework;

/// <summary>Invents given names: each letter follows the ones before it as often as it does in real names.</summary>
public sealed class MarkovNameGenerator
{
    private static MarkovNameGenerator? nameGen;

    // Both keep the order of the names, so that one random sequence always invents the same ones.
    private readonly OrderedDictionary<int, float> lengthMap = [];
    private readonly OrderedDictionary<string, OrderedDictionary<char, float>> map = [];
    private readonly int order;

    /// <param name="order">How many letters decide on the next one.</param>
    public MarkovNameGenerator(IEnumerable<string> names, int order)
    {
        this.order = order;
        foreach (var name in names)
        {
            lengthMap[name.Length] = lengthMap.GetValueOrDefault(name.Length) + 1;
            var letters = name.ToLowerInvariant();
            for (var start = 0; start + order < letters.Length; start++)
            {
                var before = letters.Substring(start, order);
                if (!map.TryGetValue(before, out var followers))
                    map[before] = followers = [];
                followers[letters[start + order]] = followers.GetValueOrDefault(letters[start + order]) + 1;
            }
        }
    }

    public static string NextName => (nameGen ??= new MarkovNameGenerator(Names.List, 3)).Next();

    public string Next()
    {
        var name = map.GetAt(RandomGenerator.Global.Range(0, map.Count)).Key;
        for (var left = Draw(lengthMap); left > 0 && map.TryGetValue(name[^order..], out var followers); left--)
            name += Draw(followers);
        return char.ToUpperInvariant(name[0]) + name[1..];
    }

    private static T Draw<T>(OrderedDictionary<T, float> weights) where T : notnull =>
        weights.GetAt(RandomUtils.GetWeightedRandomIndex([.. weights.Values])).Key;
}

/// <summary>What the shared generator learns from.</summary>
internal static class Names
{
    public static readonly string[] List =
    [
        "Ada", "Agnes", "Albin", "Alma", "Amalia", "Anders", "Anika", "Anton", "Arvid", "Astrid",
        "Balthasar", "Beate", "Bela", "Benedikt", "Birgit", "Bjarne", "Bruno", "Carla", "Casimir", "Cecilia",
        "Clara", "Conrad", "Cosima", "Dagmar", "Damian", "Daria", "Edith", "Edvard", "Elena", "Elias",
        "Elin", "Emil", "Enno", "Erika", "Ernst", "Esther", "Fabian", "Felix", "Fiona", "Flora",
        "Franka", "Frida", "Georg", "Gerda", "Gisela", "Greta", "Gunnar", "Gustav", "Hanna", "Harald",
        "Hedwig", "Helena", "Henrik", "Hilda", "Holger", "Ida", "Ilona", "Inga", "Irina", "Isidor",
        "Ivar", "Jakob", "Jana", "Jasper", "Johanna", "Jonas", "Judith", "Karin", "Kaspar", "Katja",
        "Kilian", "Klara", "Lasse", "Laurenz", "Lena", "Leopold", "Linnea", "Lorenz", "Ludwig", "Magda",
        "Malte", "Marlene", "Matthias", "Mathilda", "Merle", "Mikael", "Nadja", "Nikolaus", "Nora", "Oskar",
        "Ottilie", "Paula", "Quentin", "Ronja", "Rufus", "Sigrid", "Tamara", "Valentin", "Wilma", "Xaver",
    ];
}
