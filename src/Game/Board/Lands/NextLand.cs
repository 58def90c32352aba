namespace Quorvel.Pinegrove;

/// <summary>Whom the player helps so that the next land opens, and how much of that is done.</summary>
/// <param name="OpenerId">Whose talk opens the land in the end. It stays the same all the way there.</param>
/// <param name="IsLast">The talk that is next opens the land; otherwise somebody has something to say before.</param>
public readonly record struct NextLand(string ActorId, string OpenerId, int Done, int All, bool IsLast)
{
    /// <summary>Null when no talk of this stage opens another land. Goes through all talks, so ask once and not for every cell.</summary>
    public static NextLand? Find()
    {
        var contexts = Contexts.sharedInstance;
        if (!contexts.game.hasStage || !contexts.player.hasCompletedConversations)
            return null;
        var first = ConfigManager.GetConfigEntity(contexts.game.stage.id)!.stageConfig.introConversation;
        var held = contexts.player.completedConversations.ids.ToHashSet();
        // Talks may run in several lines; the land is opened by the talk that the fewest others stand before.
        var way = ConfigManager.GetConfigEntities(ConfigMatcher.ConversationConfig)
            .Where(talk => !held.Contains(talk.id.value) && ActionExtensions.OpensNextLand(talk.conversationConfig.completeAction))
            .Select(talk => WayTo(talk, held))
            .Where(way => way[0].id.value == first || way[0].conversationConfig.requiredConversationsList != null)
            .MinBy(static way => way.Count);
        if (way == null)
            return null;
        var talk = way.Find(talk => contexts.quest.FindConversation(talk.id.value) != null) ?? way[0];
        var tasks = contexts.quest.FindConversation(talk.id.value)?.conversation;
        return new NextLand(talk.conversationConfig.actorId, way[^1].conversationConfig.actorId, tasks?.completedTasks.Count ?? 0, tasks?.requiredTasks.Count ?? 0, way.Count == 1);
    }

    /// <summary>The talks still to be held, each after those that it follows. The first can be held next.</summary>
    private static List<ConfigEntity> WayTo(ConfigEntity talk, HashSet<string> held)
    {
        List<ConfigEntity> way = [];
        HashSet<string> seen = [];
        Visit(talk);
        return way;

        void Visit(ConfigEntity next)
        {
            if (held.Contains(next.id.value) || !seen.Add(next.id.value))
                return;
            foreach (var id in next.conversationConfig.requiredConversationsList ?? [])
            {
                if (ConfigManager.TryGetConfigEntity(id, out var earlier))
                    Visit(earlier);
            }
            way.Add(next);
        }
    }
}
