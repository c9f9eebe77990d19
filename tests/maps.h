#pragma once

/// The keys of all maps that rooms offer.
constexpr const char* MAPS[] = {"shamoxiaozhen", "gangkoumatou", "xuelingshaozhan", "feiqigongchang", "guchengyiji",
                                "gongdi",        "jingjichang",  "dixiayanjiusuo",  "yeguangjiequ"};
