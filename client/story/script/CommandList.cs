namespace KITRA.Adv;

/// <summary>Which handler carries out each keyword.</summary>
public static class CommandList
{
    /// <param name="IsSmall">A small direction, in which the message window stays open for the next line.</param>
    sealed record Keyword(Func<Commands.Base> Create, bool IsSmall);

    static readonly Dictionary<string, Keyword> all = new()
    {
        ["label"] = Small<Commands.Label>(),
        ["jump"] = Of<Commands.Jump>(),
        ["if"] = Small<Commands.If>(),
        ["if_or"] = Small<Commands.IfOr>(),
        ["else"] = Of<Commands.Else>(),
        ["endif"] = Small<Commands.Endif>(),
        ["battle_if"] = Of<Commands.BattleIf>(),
        ["set_parameter"] = Small<Commands.SetParameter>(),
        ["set_name"] = Of<Commands.SetName>(),
        ["exec_script"] = Of<Commands.ExecScript>(),
        ["go_scene"] = Of<Commands.GoScene>(),
        ["wait"] = Of<Commands.Wait>(),
        ["wait_tap"] = Of<Commands.WaitTap>(),
        ["message"] = Of<Commands.Message>(),
        ["text"] = Of<Commands.Text>(),
        ["text_2character"] = Of<Commands.Text2character>(),
        ["chara_on"] = Small<Commands.CharaOn>(),
        ["chara_off"] = Small<Commands.CharaOff>(),
        ["chara_pos"] = Small<Commands.CharaPos>(),
        ["chara_motion"] = Small<Commands.CharaMotion>(),
        ["chara_face"] = Small<Commands.CharaFace>(),
        ["chara_effect"] = Small<Commands.CharaEffect>(),
        ["chara_color"] = Small<Commands.CharaColor>(),
        ["chara_aura_on"] = Small<Commands.CharaAuraOn>(),
        ["chara_aura_off"] = Small<Commands.CharaAuraOff>(),
        ["set_chara_depth"] = Small<Commands.SetCharaDepth>(),
        ["set_chara_bond"] = Small<Commands.SetCharaBond>(),
        ["set_custom_chara"] = Small<Commands.SetCustomChara>(),
        ["show_title"] = Of<Commands.ShowTitle>(),
        ["item_on"] = Small<Commands.ItemOn>(),
        ["item_off"] = Small<Commands.ItemOff>(),
        ["bg"] = Of<Commands.Bg>(),
        ["bg_switch"] = Of<Commands.BgSwitch>(),
        ["job_bg"] = Small<Commands.JobBg>(),
        ["share_bg"] = Of<Commands.ShareBg>(),
        ["direction"] = Of<Commands.Direction>(),
        ["wait_direction"] = Of<Commands.WaitDirection>(),
        ["end_direction"] = Small<Commands.EndDirection>(),
        ["still_on"] = Of<Commands.StillOn>(),
        ["still_off"] = Of<Commands.StillOff>(),
        ["still_anim"] = Small<Commands.StillAnim>(),
        ["still_anim_end_loop"] = Small<Commands.StillAnimEndLoop>(),
        ["still_text"] = Of<Commands.StillText>(),
        ["movie_play"] = Of<Commands.MoviePlay>(),
        ["play_bgm"] = Small<Commands.PlayBgm>(),
        ["stop_bgm"] = Small<Commands.StopBgm>(),
        ["pause_bgm"] = Small<Commands.PauseBgm>(),
        ["unpause_bgm"] = Small<Commands.UnpauseBgm>(),
        ["play_se"] = Small<Commands.PlaySe>(),
        ["stop_se"] = Small<Commands.StopSe>(),
        ["start_sel_text"] = Of<Commands.StartSelText>(),
        ["start_sel_stamp"] = Of<Commands.StartSelStamp>(),
        ["start_sel_time"] = Of<Commands.StartSelTime>(),
        ["sel_text"] = Of<Commands.SelText>(),
        ["sel_stamp"] = Of<Commands.SelStamp>(),
        ["sel_time"] = Of<Commands.SelTime>(),
        ["sel_condition"] = Of<Commands.SelCondition>(),
        ["sel_label"] = Of<Commands.SelLabel>(),
        ["end_sel"] = Small<Commands.EndSel>(),
        ["sns_start"] = Of<Commands.SnsStart>(),
        ["sns_end"] = Of<Commands.SnsEnd>(),
        ["sns_add_user"] = Of<Commands.SnsAddUser>(),
        ["sns_text"] = Of<Commands.SnsText>(),
        ["sns_stamp"] = Of<Commands.SnsStamp>(),
        ["sns_image"] = Of<Commands.SnsImage>(),
        ["sns_movie"] = Of<Commands.SnsMovie>(),
        ["sns_message"] = Of<Commands.SnsMessage>(),
        ["sns_read_speed"] = Of<Commands.SnsReadSpeed>(),
        ["sns_readed"] = Of<Commands.SnsReaded>(),
        ["sns_separator"] = Of<Commands.SnsSeparator>(),
        ["phone_start"] = Of<Commands.PhoneStart>(),
        ["phone_text"] = Of<Commands.PhoneText>(),
        ["phone_end"] = Of<Commands.PhoneEnd>(),
    };

    static Keyword Of<T>()
        where T : Commands.Base, new() => new(() => new T(), false);

    static Keyword Small<T>()
        where T : Commands.Base, new() => new(() => new T(), true);

    /// <summary>A new handler; null for anything that is not exactly a keyword.</summary>
    public static Commands.Base? CreateInstance(string? name) => name == null ? null : all.GetValueOrDefault(name)?.Create();

    public static bool IsSmall(string name) => all.GetValueOrDefault(name) is { IsSmall: true };
}
