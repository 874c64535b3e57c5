namespace KITRA.SceneZevevida;

using KITRA.Network.Api;

/// <summary>What the dress-up app tells the server. Screens change the stores themselves.</summary>
public static class ZevevidaApiManager
{
    /// <summary>The character now uses this item.</summary>
    public static IEnumerator CallCollectionSetApi(int chara_id, int collection_id)
    {
        yield return new CharacterSetCollection { post_data = { character_id = chara_id, collection_id = collection_id } }.Send(
            false
        );
    }

    /// <summary>The player has seen these items.</summary>
    public static IEnumerator CallViewCollectionApi(int[] collections)
    {
        yield return new CharacterSelectCollection
        {
            post_data =
            {
                collection = [.. collections.Select(id => new CharacterSelectCollectionRequest.Collection { id = id })],
            },
        }.Send(false);
    }

    /// <summary>The character now lives on the home screen, in these things. Has a result if the server agreed.</summary>
    public static IEnumerator CallSetCharacterApi(int id, int[] collections)
    {
        var api = new CharacterSetCharacter
        {
            post_data =
            {
                character_id = id,
                collection = [.. collections.Select(x => new CharacterSetCharacterRequest.Collection { id = x })],
            },
        };
        yield return api.Send(false);
        if (api.Status != Status.Success)
            yield break;
        if (UserManager.GetCurrentUser() is { } me)
            me.set_character_id = id;
        yield return Outcome.True;
    }
}
