namespace VemraUtil;

/// <summary>Tags that nodes carry, each equal to its name.</summary>
public static class Tag
{
    public const string Untagged = "Untagged",
        Respawn = "Respawn",
        Finish = "Finish",
        EditorOnly = "EditorOnly",
        MainCamera = "MainCamera",
        Player = "Player",
        GameController = "GameController",
        Top = "Top",
        Face = "Face",
        Body = "Body",
        Item = "Item",
        Undefined = "Undefined",
        Enemy_Pos_Left = "Enemy_Pos_Left",
        Enemy_Pos_Right = "Enemy_Pos_Right",
        Enemy_Pos_Center = "Enemy_Pos_Center",
        Player_Pos_Left = "Player_Pos_Left",
        Player_Pos_Right = "Player_Pos_Right",
        Player_Pos_Center = "Player_Pos_Center",
        Item_Menu_Food = "Item_Menu_Food",
        Item_Menu_Cure = "Item_Menu_Cure",
        Item_Menu_Present = "Item_Menu_Present",
        LeftArm = "LeftArm",
        RightArm = "RightArm",
        RightHighTouch = "RightHighTouch",
        LeftHighTouch = "LeftHighTouch",
        AppLeftMenu = "AppLeftMenu",
        AppUnInstall = "AppUnInstall",
        AppRightMenu = "AppRightMenu",
        Left0 = "Left0",
        Right1 = "Right1",
        Right2 = "Right2",
        Right3 = "Right3",
        Right4 = "Right4";
}
